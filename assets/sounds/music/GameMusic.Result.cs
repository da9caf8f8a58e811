/*
 * Writes the result song from two phrases of four chords, first and second, which alternate over
 * 16 bars. At tempo 112 the loop lasts about 34.3 s. The kick part is added before the ducked
 * ones, because they are lowered only at kicks that are already marked. The other parts enter at
 * different bars and must pick the phrase that belongs there.
 */
namespace Zorvik.Assets.Sounds;

internal sealed partial class GameMusic
{
    /// <summary>Composes the result music: warm and proud, regardless of the player's position.</summary>
    internal static SoundClip ComposeResult()
    {
        const string first = "F#3+A3+D4+E4 E3+A3+C#4+E4 D3+F#3+B3+D4 D3+G3+B3+F#4 ";
        const string second = "F#3+A3+D4+E4 E3+A3+C#4+E4 D3+G3+B3+F#4 E3+G3+A3+D4 ";
        const string roots = "D2+A2+D3 C#2+A2+C#3 B1+F#2+B2 G1+D2+G2 D2+A2+D3 C#2+A2+C#3 G1+D2+G2 A1+E2+A2 ";
        var song = new Song(tempo: 112f, bars: 16);

        // The kick stops after the third beat of bar 15, and the toms below fill the rest of that
        // bar.
        song.Part().Kick(Drums.Kick, 0, 15, "x...x...x...x...").Kick(Drums.Kick, 15, 1, "x...x...x.......").Add(0.6f);
        song.Part()
            .Beat(Drums.Clap, 0, 16, "....x.......x...", 0.6f)
            .Beat(Drums.Snare, 8, 8, "....x.......x..o", 0.5f)
            .Beat(Drums.OpenHat, 0, 16, "..x...x...x...x.", 0.26f, pan: 0.3f)
            .Beat(Drums.Shaker, 4, 12, "xoxoxoxoxoxoxoxo", 0.28f, pan: -0.4f)
            .Beat(Drums.Crash, 0, 1, "x...............", 0.4f, pan: -0.2f)
            .Beat(Drums.Crash, 8, 1, "x...............", 0.4f, pan: 0.2f)
            .Beat(Drums.Tom2, 15, 1, "........x.x.....", 0.7f, pan: -0.2f)
            .Beat(Drums.LowTom, 15, 1, "............x.x.", 0.7f, pan: 0.2f)
            .Towards(Drums.Rise(2.1f), 8, 0.2f)
            .Towards(Drums.Rise(2.1f), 16, 0.2f)
            .Room(0.14f)
            .Add(0.85f);

        // The eight bars of roots match first + second, so they are played twice to cover the
        // song.
        song.Part().Figure(Voice.Bass, 0, roots + roots, "0-.0-.0-2-.0-.1-").Add(0.42f, duck: 0.45f);
        song.Part().Figure(Voice.Pad, 0, first + second + first + second, "*---------------").Room(0.3f).Add(0.24f, duck: 0.5f);
        // Both halves use the same chords, but the rhythm gets denser from bar 8: four hits per
        // bar instead of three.
        song.Part()
            .Figure(Voice.Brass, 0, first + second, "*--...*-..*-....", 0.55f)
            .Figure(Voice.Brass, 8, first + second, "*--..*-..*--..*-", 0.6f)
            .Room(0.2f)
            .Add(0.24f, duck: 0.2f);
        // Starting at bar 4 means starting with second; beginning with first would clash with the
        // pad, which has reached second by then.
        song.Part().Figure(Voice.Pluck, 4, second + first + second, "0.1.2.3.2.1.3.2.").Echo(3, 0.4f).Room(0.2f).Add(0.18f, duck: 0.3f);
        // The first melody ends with two rests, which leave the last four steps of bar 7 free
        // before the louder second melody.
        song.Part()
            .Melody(
                Voice.Lead,
                0,
                """
                A4 - - F#4 A4 - D5 - | C#5 - - - - - A4 - | B4 - - A4 F#4 - D4 - | E4 - - F#4 A4 - - -
                A4 - - F#4 A4 - D5 - | E5 - - - - - C#5 - | D5 - - B4 G4 - B4 D5 | E5 - - - - - . .
                """,
                gain: 0.8f
            )
            .Melody(
                Voice.Lead,
                8,
                """
                F#5 - - E5 D5 - A4 - | E5 - - - C#5 - A4 - | D5 - - E5 F#5 - D5 - | B4 - - D5 F#5 - - -
                F#5 - - G5 A5 - F#5 - | E5 - - - - - A5 - | B5 - - A5 F#5 - D5 - | E5 - - - - - C#5 -
                """
            )
            .Echo(6, 0.26f)
            .Room(0.28f)
            .Add(0.26f);
        return song.ToClip("Result", loudness: 0.13f);
    }
}
