"""What is spoken: Bingo's caller in each locale, and Truco's shouts.

A ball's plain call is its letter and number. Its joke call, where it has one, adds the remark given here.
To see how a text will be said: espeak-ng -q --ipa -v pt-br "B, 15"
"""

# The names of the announcements, in the order of each caller's.
EVENTS = ("comecou_rodada", "nao_marcado", "temos_vencedor", "mais_bingo", "premios_entregues", "fim_rodada")

CALLERS = {
    "pt_BR": {
        "language": "pt-br",
        "announcements": ("Começou a rodada!", "Tem número sem marcar!", "Temos um vencedor!", "Mais um bingo!",
                          "Todos os prêmios saíram!", "Fim da rodada!"),
        "jokes": {
            1: "furou a fila", 3: "já dá samba", 5: "toca aqui", 7: "o gato agradece", 10: "nota máxima",
            12: "olha o ovo", 15: "dança a valsa", 18: "já pode dirigir", 20: "conta nos dedos", 22: "par de vasos",
            25: "cadê o peru?", 28: "acabou fevereiro", 30: "caiu o salário", 33: "respira fundo", 37: "quase febre",
            40: "que calor", 42: "sapato grande", 45: "apita, juiz", 50: "meio a meio", 55: "alô, Brasil",
            60: "deu a hora", 64: "xeque-mate", 66: "deu eco", 70: "vovó adorou", 75: "apaga a luz",
        },
    },
    "en_US": {
        "language": "en-us",
        "announcements": ("The round has started!", "You missed a number!", "We have a winner!", "Another bingo!",
                          "All the prizes are gone!", "The round is over!"),
        "jokes": {
            1: "cut in line", 3: "start a band", 5: "give me a hand", 7: "the cat approves", 10: "top marks",
            12: "mind the eggs", 15: "tennis, anyone?", 18: "go and vote", 20: "count your toes", 22: "seeing double",
            25: "keep the change", 28: "short month", 30: "rent is due", 32: "it's freezing", 36: "a whole yard",
            40: "time for a nap", 42: "big shoes", 45: "flip the record", 50: "split the bill", 52: "full deck",
            60: "wait a minute", 64: "checkmate", 66: "I hear an echo", 70: "grandma is pleased", 75: "lights out",
        },
    },
    "es_ES": {
        "language": "es",
        "announcements": ("¡Empieza la ronda!", "¡Hay números sin marcar!", "¡Tenemos ganador!", "¡Otro bingo!",
                          "¡Ya no quedan premios!", "¡Fin de la ronda!"),
        "jokes": {
            1: "se ha colado", 3: "ya hay orquesta", 5: "choca esa mano", 7: "el gato sonríe", 10: "sobresaliente",
            12: "saca las uvas", 15: "vaya quincena", 18: "ya conduce", 20: "faltan dedos", 22: "veo doble",
            25: "huele a turrón", 28: "adiós, febrero", 30: "día de cobro", 33: "respira hondo", 37: "casi fiebre",
            40: "qué calor", 42: "vaya pie", 45: "al descanso", 50: "a medias", 55: "sin prisa",
            60: "un minutito", 64: "jaque mate", 66: "hay eco", 70: "bravo, abuela", 75: "apaga la luz",
        },
    },
    "it_IT": {
        "language": "it",
        "announcements": ("Comincia la partita!", "C'è un numero da segnare!", "Abbiamo un vincitore!", "Un altro bingo!",
                          "I premi sono finiti!", "Fine della partita!"),
        "jokes": {
            1: "salta la fila", 3: "si balla il valzer", 5: "qua la mano", 7: "il gatto ringrazia", 10: "e lode",
            12: "occhio alle uova", 15: "tutti al mare", 18: "ecco la patente", 20: "finite le dita", 22: "ci vedo doppio",
            25: "c'è il panettone", 28: "ciao, febbraio", 30: "esame passato", 33: "un bel respiro", 37: "quasi febbre",
            40: "che caldo", 42: "che piedone", 45: "intervallo", 50: "facciamo a metà", 55: "senza fretta",
            60: "un minutino", 64: "scacco matto", 66: "c'è l'eco", 70: "brava, nonna", 75: "spegni la luce",
        },
    },
    "fr_FR": {
        "language": "fr",
        "announcements": ("La manche commence !", "Un numéro est oublié !", "Nous avons un gagnant !", "Encore un bingo !",
                          "Tous les lots sont gagnés !", "La manche est finie !"),
        "jokes": {
            1: "il double tout le monde", 3: "et on valse", 5: "tope là", 7: "le chat ronronne", 10: "la moyenne",
            12: "gare aux œufs", 15: "tous en mêlée", 18: "à vous le permis", 20: "copie parfaite", 22: "je vois double",
            25: "sortez la bûche", 28: "adieu, février", 30: "jour de paie", 33: "respirez fort", 37: "pas de fièvre",
            40: "quelle chaleur", 42: "grands pieds", 45: "c'est la pause", 50: "on partage", 55: "sans forcer",
            60: "une petite minute", 64: "échec et mat", 66: "il y a de l'écho", 70: "bravo, mamie", 75: "on éteint",
        },
    },
}

BINGO = "Bingo!"

# Portuguese in every locale, like the balloons that they go with.
TRUCO_LANGUAGE = "pt-br"
TRUCO_SHOUTS = ("Truco", "Seis", "Nove", "Dez", "Doze")
