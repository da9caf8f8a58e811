/*
 * Writes the race song in three sections of eight bars: drive, flight and climb. At tempo 160 a
 * bar lasts 1.5 s and the loop 36 s. Each pattern names its first bar, and its length must fit the
 * section, because Part does not check this. The kick part is added first, so that its hits are
 * marked before the ducked parts are mixed.
 */
namespace Zorvik.Assets.Sounds;

internal sealed partial class GameMusic
{
    /// <summary>Composes the race music. Its bass is low and its melody high, so that the engines stay audible.</summary>
    internal static SoundClip ComposeRace()
    {
        // The digits in the rhythms select from these notes: in the first bar, 0 is E1 and 3 is
        // G2. The space at the end keeps the last chord apart from the first chord of flight.
        const string drive = "E1+B1+E2+G2 E1+B1+E2+G2 C2+G2+C3+E3 D2+A2+D3+F#3 E1+B1+E2+G2 E1+B1+E2+G2 A1+E2+A2+C3 B1+F#2+B2+D#3 ";
        const string flight = "E1+B1+E2+G2 C2+G2+C3+E3 G1+D2+G2+B2 D2+A2+D3+F#3 E1+B1+E2+G2 C2+G2+C3+E3 A1+E2+A2+C3 B1+F#2+B2+D#3 ";
        const string climb = "C2+G2+C3+E3 D2+A2+D3+F#3 E1+B1+E2+G2 E1+B1+E2+G2 C2+G2+C3+E3 D2+A2+D3+F#3 B1+F#2+B2+D#3 B1+F#2+B2+D#3";
        var song = new Song(tempo: 160f, bars: 24);

        // A rhythm of 32 characters spans two bars. The last one has no hits in the second half of
        // bar 23, so the snare fill ends without the kick.
        song.Part()
            .Kick(Drums.Kick, 0, 16, "x.....x...x.....x.x...x...x..x..")
            .Kick(Drums.Kick, 16, 6, "x...............x.........x.....")
            .Kick(Drums.Kick, 22, 2, "x...x...x...x...x.x.x.x.........")
            .Add(0.75f);
        // From bar 16 a single loud snare on the third beat replaces the hits on the second and
        // fourth, which makes the climb feel half as fast. The final rise lasts 5.5 s, so it
        // starts within bar 20 and ends where the loop restarts.
        song.Part()
            .Beat(Drums.Snare, 0, 16, "....x..o.o..x.......x..o.o..x..o")
            .Beat(Drums.Snare, 16, 6, "........X.......")
            .Beat(Drums.Snare, 22, 2, "o.o.o.o.o.x.x.x.ooxoxoxoxxxXxXXX", 0.7f)
            .Beat(Drums.Hat, 0, 16, "x.xox.xox.xox.xo", 0.45f, pan: 0.35f)
            .Beat(Drums.Hat, 16, 8, "x...x...x...x...", 0.4f, pan: 0.35f)
            .Beat(Drums.OpenHat, 8, 8, "..x...x...x...x.", 0.28f, pan: -0.35f)
            .Beat(Drums.Crash, 0, 1, "x...............", 0.45f, pan: -0.2f)
            .Beat(Drums.Crash, 8, 1, "x...............", 0.45f, pan: 0.2f)
            .Beat(Drums.Crash, 16, 1, "x...............", 0.4f)
            .Beat(Drums.HighTom, 15, 1, "........x.x.....", 0.6f, pan: -0.4f)
            .Beat(Drums.Tom2, 15, 1, "............x...", 0.6f)
            .Beat(Drums.LowTom, 15, 1, "..............x.", 0.7f, pan: 0.4f)
            .Towards(Drums.Rise(5.5f), 24, 0.5f)
            .Room(0.1f, 0.7f)
            .Add(0.75f);

        // The first rhythm alternates its two halves from bar to bar. In the climb, one root note
        // is held for all 16 steps.
        song.Part()
            .Figure(Voice.Growl, 0, drive + flight, "0-0-2-0-0-0-2-1-0-0-2-0-0-3-2-1-")
            .Figure(Voice.Growl, 16, climb, "0---------------")
            .Add(0.4f, duck: 0.45f);
        // The number of chords sets the number of bars: eight here leave bars 8 to 15 without
        // guitar, where the lead enters.
        song.Part()
            .Figure(Voice.Guitar, 0, "E3 E3 C3 D3 E3 E3 A2 B2", "0--..0-..0--....", 0.8f)
            .Figure(Voice.Guitar, 16, "C3 D3 E3 E3 C3 D3 B2 B2", "0---------------")
            .Room(0.12f)
            .Add(0.2f, duck: 0.25f);
        song.Part()
            .Figure(
                Voice.Pluck,
                0,
                "E4+G4+B4+E5 E4+G4+B4+F#5 E4+G4+C5+E5 F#4+A4+D5+F#5 E4+G4+B4+E5 E4+G4+B4+G5 E4+A4+C5+E5 F#4+A4+B4+D#5",
                "3.2.1.3.2.1.3.2."
            )
            .Figure(
                Voice.Pluck,
                16,
                "E4+G4+C5+E5 F#4+A4+D5+F#5 E4+G4+B4+E5 E4+G4+B4+E5 E4+G4+C5+E5 F#4+A4+D5+F#5 F#4+A4+B4+D#5 F#4+A4+B4+D#5",
                "0123012301230123",
                0.8f
            )
            .Echo(3, 0.35f)
            .Room(0.15f)
            .Add(0.22f, duck: 0.2f);
        // The 16 bars of melody run from bar 8 to the end, across both flight and climb.
        song.Part()
            .Melody(
                Voice.Lead,
                8,
                """
                B4 - E5 - - F#5 G5 - | G5 - - F#5 E5 - - D5 | D5 - B4 - - D5 G5 - | F#5 - - E5 D5 - - -
                B4 - E5 - - F#5 G5 - | A5 - - G5 E5 - - G5 | A5 - - B5 C6 - - A5 | B5 - - - A5 - F#5 D#5
                G5 - - - - - - - | A5 - - - F#5 - - - | B5 - - - - - - - | B5 - - - G5 - E5 -
                C6 - - - - - B5 - | A5 - - - - - F#5 - | B5 - - - - - - - | D#6 - - - B5 - F#5 -
                """
            )
            .Echo(6, 0.28f)
            .Room(0.22f)
            .Add(0.27f, duck: 0.1f);
        song.Part()
            .Figure(Voice.Pad, 16, "E4+G4+C5 F#4+A4+D5 G4+B4+E5 G4+B4+E5 G4+C5+E5 A4+D5+F#5 A4+B4+D#5 A4+B4+D#5", "*---------------")
            .Room(0.3f)
            .Add(0.2f, duck: 0.2f);
        return song.ToClip("Race", loudness: 0.13f);
    }
}
