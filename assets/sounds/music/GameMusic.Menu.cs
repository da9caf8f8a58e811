/*
 * Writes the menu song as text patterns, which Part turns into notes on a tape and Song mixes into
 * one loop. At tempo 108 a bar lasts about 2.22 s, so the 16 bars take about 35.6 s. The drums
 * grow from bar 4, and the lead takes over from the bell at bar 8.
 */
namespace Zorvik.Assets.Sounds;

internal sealed partial class GameMusic
{
    /// <summary>Composes the menu music: unhurried and a little wistful, but alert.</summary>
    internal static SoundClip ComposeMenu()
    {
        const string calm = "A3+C4+E4+G4 F3+A3+C4+E4 G3+C4+E4+G4 G3+B3+D4+G4 ";
        const string far = "A3+D4+F4+A4 A3+C4+E4+G4 F3+A3+C4+E4 ";
        // Figure uses one chord per bar, so this must add up to 16: 4 + 4 + 3 + 1 + 3 + 1. The
        // trailing spaces in the pieces separate the chords; without them two would merge and the
        // rest would come a bar early.
        const string chords = calm + calm + far + "G3+B3+D4+G4 " + far + "G#3+B3+D4+E4";
        const string roots = "A1+E2+A2 F1+C2+F2 C2+G2+C3 G1+D2+G2 ";
        const string farRoots = "D2+A2+D3 A1+E2+A2 F1+C2+F2 ";
        var song = new Song(tempo: 108f, bars: 16);

        // The kicks come first because Song.Add ducks a part only by the kicks marked so far.
        song.Part()
            .Kick(Drums.SoftKick, 0, 4, "x.......x.......", 0.8f)
            .Kick(Drums.Kick, 4, 11, "x.....x.x.......x.....x.x..x....")
            .Kick(Drums.Kick, 15, 1, "x.......x.......")
            .Add(0.65f);
        song.Part()
            .Beat(Drums.Shaker, 0, 16, "o.x.o.x.o.x.o.xo", 0.35f, pan: 0.4f)
            .Beat(Drums.Hat, 8, 8, "..x...x...x...xo", 0.4f, pan: -0.3f)
            .Beat(Drums.OpenHat, 7, 1, "..............x.", 0.3f)
            .Beat(Drums.Clap, 4, 11, "....x.......x...", 0.55f)
            .Beat(Drums.Clap, 15, 1, "....x.......x.ox", 0.55f)
            .Beat(Drums.Crash, 8, 1, "x...............", 0.3f, pan: 0.2f)
            .Towards(Drums.Rise(2f), 8, 0.16f)
            .Towards(Drums.Rise(2f), 16, 0.12f)
            .Room(0.12f)
            .Add(0.95f);

        song.Part().Figure(Voice.Pad, 0, chords, "*---------------").Room(0.35f).Add(0.26f, duck: 0.35f);
        // Starting at bar 4, the 12 chords (4 + 3 + 1 + 3 + 1) reach the end of the song.
        song.Part().Figure(Voice.Bass, 4, roots + farRoots + "G1+D2+G2 " + farRoots + "E1+B1+E2", "0-----0-2-..0-1-").Add(0.4f, duck: 0.3f);
        song.Part().Figure(Voice.Pluck, 0, chords, "0.2.1.3.2.0.3.1.").Echo(3, 0.42f).Room(0.2f).Add(0.2f, duck: 0.2f);

        song.Part()
            .Melody(Voice.Bell, 0, ". . . . E5 - D5 - | . . . . C5 - E5 - | . . . . G5 - E5 - | D5 - - - . . . .", gain: 0.7f)
            .Melody(Voice.Bell, 4, "E5 - - D5 C5 - A4 - | C5 - - A4 G4 - A4 - | E5 - - G5 E5 - D5 C5 | D5 - - - - - B4 -")
            .Echo(6, 0.3f)
            .Room(0.4f)
            .Add(0.26f);
        // Eight entries of two steps fill a bar. The transposition plays the written F5 as F4.
        song.Part()
            .Melody(
                Voice.Lead,
                8,
                """
                F5 - E5 - D5 - A4 D5 | E5 - - C5 - - A4 - | A5 - G5 - E5 - C5 E5 | D5 - - - G5 - D5 -
                F5 - E5 - D5 - E5 F5 | G5 - E5 - C5 - E5 - | A5 - - G5 A5 - C6 - | B5 - - - G#5 - E5 -
                """,
                transpose: -12
            )
            .Echo(3, 0.3f)
            .Room(0.3f)
            .Add(0.24f);
        return song.ToClip("Menu", loudness: 0.13f);
    }
}
