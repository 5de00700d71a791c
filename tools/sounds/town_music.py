"""Writes the score of the town's quiet music as a MIDI file: town_music.py FILE

A harp walks through the chords, a clarinet and a flute take turns with a tune that is a little different each
time, and strings hold the ground. The music is long and leaves rests, so that it bears an hour of play."""
import random, struct, sys

BEAT = 480
TEMPO = 76
HARP, FLUTE, CLARINET, STRINGS = 0, 1, 2, 3
# G major; each chord lasts four beats.
CHORDS = {'G': (43, 59, 62, 67), 'Em': (40, 59, 64, 67), 'C': (48, 60, 64, 67), 'D': (50, 57, 62, 66),
          'Am': (45, 60, 64, 69), 'Bm': (47, 59, 62, 66)}
CALM = ('G', 'Em', 'C', 'D', 'G', 'Bm', 'C', 'D')
BRIGHT = ('C', 'D', 'Bm', 'Em', 'Am', 'D', 'G', 'G')
SCALE = (67, 69, 71, 74, 76, 79, 81, 83)

chance = random.Random(7)
events = []  # (tick, channel, note, velocity); 0 ends the note


def play(channel, note, start, length, velocity):
    velocity += chance.randint(-6, 6)
    events.append((round(start * BEAT), channel, note, velocity))
    events.append((round((start + length) * BEAT) - 5, channel, note, 0))


def accompany(start, chords, strings):
    for bar, name in enumerate(chords):
        bass, *upper = CHORDS[name]
        at = start + bar * 4
        for step, note in enumerate((bass, upper[0], upper[1], upper[2], upper[1], upper[0], upper[2], upper[1])):
            play(HARP, note, at + step / 2, 1.5, 58 if step else 66)
        if strings:
            for note in upper:
                play(STRINGS, note, at, 4, 34)


def make_tune(chords):
    """Notes near to each other, which rest on the chord's own when a bar begins."""
    tune, place = [], 3
    for bar, name in enumerate(chords):
        own = {note % 12 for note in CHORDS[name]}
        rhythm = chance.choice(((1.5, 0.5, 2), (1, 1, 2), (2, 1, 1), (3, 1))) if bar % 4 != 3 else (3,)
        beat = 0
        for length in rhythm:
            place = min(max(place + chance.choice((-2, -1, -1, 1, 1, 2)), 0), len(SCALE) - 1)
            if beat == 0:
                place = min((i for i in range(len(SCALE)) if SCALE[i] % 12 in own), key=lambda i: abs(i - place))
            tune.append((bar * 4 + beat, SCALE[place], length))
            beat += length
    return tune


def sing(start, tune, channel, lower=0):
    for beat, note, length in tune:
        play(channel, note - lower, start + beat, length, 62)


calm, bright = make_tune(CALM), make_tune(BRIGHT)
at = 0
for chords, tune, channel, strings in (
        (CALM, None, None, False), (CALM, calm, FLUTE, False), (BRIGHT, bright, CLARINET, True),
        (CALM, calm, FLUTE, True), (CALM, None, None, False), (BRIGHT, bright, FLUTE, True),
        (CALM, calm, CLARINET, False), (CALM, None, None, True)):
    accompany(at, chords, strings)
    if tune:
        sing(at, tune, channel, 12 if channel == CLARINET else 0)
    at += len(chords) * 4
for note in (43, 55, 62, 67, 71):
    play(HARP, note, at, 6, 55)


def length_of(value):
    data = [value & 127]
    while value := value >> 7:
        data.append(value & 127 | 128)
    return bytes(reversed(data))


track = b'\0\xff\x51\x03' + struct.pack('>I', 60_000_000 // TEMPO)[1:]
for channel, program in ((HARP, 46), (FLUTE, 73), (CLARINET, 71), (STRINGS, 48)):
    track += bytes((0, 0xc0 | channel, program, 0, 0xb0 | channel, 91, 70))
now = 0
for tick, channel, note, velocity in sorted(events, key=lambda event: (event[0], event[3])):
    track += length_of(tick - now) + bytes((0x90 | channel, note, velocity))
    now = tick
track += b'\0\xff\x2f\0'
with open(sys.argv[1], 'wb') as file:
    file.write(b'MThd' + struct.pack('>IHHH', 6, 0, 1, BEAT) + b'MTrk' + struct.pack('>I', len(track)) + track)
