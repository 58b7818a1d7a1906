"""A small synthesiser. A sound is a list of samples between -1 and 1."""

import math
import random
import struct
import wave

RATE = 22050
_SEMITONES = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}


def pitch(note):
    """The frequency of a note such as "A4", "F#5" or "Bb3"."""
    accidental = {"#": 1, "b": -1, "": 0}[note[1:-1]]
    return 440 * 2 ** ((_SEMITONES[note[0]] + accidental) / 12 + int(note[-1]) - 4)


def _times(seconds):
    return (i / RATE for i in range(int(seconds * RATE)))


def struck(frequency, seconds, partials, attack=0.003):
    """Sine partials (ratio, level, relative decay rate) that have died away after `seconds`."""
    audible = [partial for partial in partials if partial[0] * frequency < RATE * 0.45]
    return [min(t / attack, 1, (seconds - t) / 0.01)
            * sum(level * math.sin(math.tau * frequency * ratio * t) * math.exp(-5.5 * decay * t / seconds) for ratio, level, decay in audible)
            for t in _times(seconds)]


def marimba(note, seconds=0.4):
    return struck(pitch(note), seconds, [(1, 1, 1), (4, 0.22, 3.5), (9.2, 0.04, 7)])


def bell(note, seconds=0.8):
    return struck(pitch(note), seconds, [(1, 1, 1), (2, 0.3, 1.6), (3.01, 0.12, 2.4), (5.4, 0.04, 4)])


def keys(note, seconds=1.0):
    return struck(pitch(note), seconds, [(1, 1, 0.8), (2, 0.35, 1.3), (3, 0.12, 2), (4, 0.04, 3)], attack=0.01)


def swish(seconds, start, end, peak=0.4, seed=1):
    """Noise through a band that slides from `start` to `end` hertz, loudest at `peak` of its length."""
    chance = random.Random(seed)
    low = band = 0
    samples = []
    for t in _times(seconds):
        part = t / seconds
        tuning = 2 * math.sin(math.pi * (start + (end - start) * part) / RATE)
        low += tuning * band
        band += tuning * (chance.uniform(-1, 1) - low - 0.9 * band)
        samples.append(band * min(part / peak, (1 - part) / (1 - peak)) ** 2)
    return samples


def knock(frequency, seconds=0.09):
    """Wood on wood; the higher, the smaller and harder the piece."""
    tone = struck(frequency, seconds, [(1, 1, 1), (1.58, 0.6, 1.5), (2.71, 0.35, 2.2), (0.42, 0.5, 1.1)], attack=0.0006)
    return mix((0, tone, 1), (0, swish(0.014, 2800, 1800, 0.1), 1.2))


def glide(start, end, seconds):
    return [math.sin(math.tau * (start + (end - start) * t / seconds / 2) * t) * min(t / 0.005, 1) * (1 - t / seconds) ** 2 for t in _times(seconds)]


def mix(*parts, loop=None):
    """Adds (start, sound, level) parts. With `loop` seconds, what rings past the end is heard at the start."""
    length = int(loop * RATE) if loop else max(int(start * RATE) + len(sound) for start, sound, _ in parts)
    samples = [0.0] * length
    for start, sound, level in parts:
        for i, sample in enumerate(sound, int(start * RATE)):
            samples[i % length] += sample * level
    return samples


def tune(instrument, notes, step, ring):
    """One note every `step` seconds; "-" rests and "+" joins a chord."""
    return mix(*((i * step, instrument(note, ring), 1 / math.sqrt(chord.count("+") + 1))
                 for i, chord in enumerate(notes.split()) if chord != "-" for note in chord.split("+")))


def write(file, sound, peak):
    scale = 32767 * peak / max(map(abs, sound))
    with wave.open(str(file), "wb") as out:
        out.setparams((1, 2, RATE, 0, "NONE", ""))
        out.writeframes(struct.pack(f"<{len(sound)}h", *(round(sample * scale) for sample in sound)))
