#!/usr/bin/env python3
"""Has espeak-ng say everything in words.py, and writes the clips to FOLDER. The build runs this."""

import argparse
import html
import io
import math
import operator
import subprocess
import wave
from array import array
from collections import defaultdict
from pathlib import Path

from synth import RATE, write
from words import BINGO, CALLERS, EVENTS, TRUCO_LANGUAGE, TRUCO_SHOUTS

# Variants of a language's voice. Both are free of the echo and breath that blur most others.
VOICES = {"masc": "", "fem": "+Annie"}
# Words a minute, and pitch from 0 to 99. A joke is quicker, to be over before the next ball.
CALL, JOKE, SHOUT = (160, 50), (180, 55), (135, 70)

AMPLITUDE = "60"  # Leaves room for the loudest vowels.
# What is put between two texts, and a silence that only it can make: a second of samples.
BREAK, GAP = '<break time="1200ms"/>', bytes(2 * RATE)

LOUDNESS = 0.12  # Root mean square, of full scale.
HIGHEST_PEAK = 0.95
SILENCE = 0.005  # Of the clip's peak.
# Keeps two clips of the caller's queue apart.
PAUSE = [0] * int(0.08 * RATE)


def clips():
    """The name, voice, manner and text of each clip."""
    for locale, caller in CALLERS.items():
        for kind, variant in VOICES.items():
            voice = caller["language"] + variant
            yield f"bingo_{locale}_{kind}", voice, SHOUT, BINGO
            for event, text in zip(EVENTS, caller["announcements"], strict=True):
                yield f"bingo_{locale}_{kind}_{event}", voice, CALL, text
            for ball in range(1, 76):
                call = f"{'BINGO'[(ball - 1) // 15]}, {ball}"
                yield f"bingo_{locale}_{ball}_{kind}_alt", voice, CALL, call
                if ball in caller["jokes"]:
                    yield f"bingo_{locale}_{ball}_{kind}", voice, JOKE, f"{call}, {caller['jokes'][ball]}"
    for word in TRUCO_SHOUTS:
        yield f"{word}VoiceSound", TRUCO_LANGUAGE, SHOUT, word + "!"


def say(voice, manner, texts):
    """The samples of each text. Starting the program costs more than a clip does, so it says them all and
    they are cut apart."""
    speed, pitch = manner
    command = ["espeak-ng", "--stdout", "-m", "-b", "1", "-a", AMPLITUDE, "-v", voice, "-s", str(speed), "-p", str(pitch)]
    script = "".join(f"<s>{html.escape(text, quote=False)}</s>{BREAK}" for text in texts)
    spoken = subprocess.run([*command, script.encode()], stdout=subprocess.PIPE, check=True).stdout
    with wave.open(io.BytesIO(spoken)) as sound:
        if sound.getparams()[:3] != (1, 2, RATE):
            raise ValueError(f"The voice {voice} is not 16-bit mono at {RATE} Hz")
        frames = sound.readframes(sound.getnframes()) + GAP
    start = 0
    while (end := frames.find(GAP, start)) >= 0:
        end += end % 2  # The gap's zeros may seem to begin inside the last sample.
        if any(piece := frames[start:end]):
            yield array("h", piece)
        start = end + len(GAP)


def write_trimmed_and_levelled(file, samples):
    peak = max(map(abs, samples))

    def silent_lead(run):
        return next(i for i, sample in enumerate(run) if abs(sample) > SILENCE * peak)

    samples = samples[silent_lead(samples):len(samples) - silent_lead(reversed(samples))]
    loudness = math.sqrt(sum(map(operator.mul, samples, samples)) / len(samples))
    write(file, samples.tolist() + PAUSE, min(HIGHEST_PEAK, LOUDNESS * peak / loudness))


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("folder", metavar="FOLDER", type=Path)
    folder = parser.parse_args().folder
    folder.mkdir(parents=True, exist_ok=True)
    batches = defaultdict(dict)
    for name, voice, manner, text in clips():
        batches[voice, manner][name] = text
    for (voice, manner), texts in batches.items():
        for name, samples in zip(texts, say(voice, manner, texts.values()), strict=True):
            write_trimmed_and_levelled(folder / f"{name}.wav", samples)


if __name__ == "__main__":
    main()
