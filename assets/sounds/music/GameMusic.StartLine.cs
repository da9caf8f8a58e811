/*
 * Writes the start line music, a loop of eight bars that lasts 20 s at tempo 96. Kick, strings,
 * bass and pad play from bar 0; toms, hats and brass join from bar 2, and more layers follow until
 * the drum roll in bar 7. The kicks are marked first, because the strings and the bass are ducked
 * by them.
 */
namespace Zorvik.Assets.Sounds;

internal sealed partial class GameMusic
{
    /// <summary>Composes the music for the start line: a heartbeat, which other instruments gradually join.</summary>
    internal static SoundClip ComposeStartLine()
    {
        const string chords = "D3+A3+D4 D3+A3+D4 Bb2+F3+D4 Bb2+F3+D4 G2+D3+Bb3 G2+D3+Bb3 A2+E3+A3 A2+E3+C#4";
        var song = new Song(tempo: 96f, bars: 8);

        // Each heartbeat is a pair: a hit at gain 1.1 and, three steps later, a softer one at
        // about 0.5.
        song.Part().Kick(Drums.SoftKick, 0, 8, "x..o....x..o....", 1.1f).Add(0.6f);
        song.Part()
            .Beat(Drums.LowTom, 2, 4, "x.....x...x.....", 0.7f, pan: 0.2f)
            .Beat(Drums.LowTom, 6, 2, "x..x..x..x..x.x.", 0.9f, pan: 0.2f)
            .Beat(Drums.Tom2, 4, 4, "...x.....x....xx", 0.7f, pan: -0.3f)
            .Beat(Drums.HighTom, 7, 1, "........x.xxxxxx", 0.7f, pan: -0.5f)
            .Beat(Drums.Hat, 2, 6, "x.o.x.o.x.o.x.oo", 0.25f, pan: 0.5f)
            .Beat(Drums.Crash, 0, 1, "x...............", 0.35f)
            .Towards(Drums.Rise(4.5f), 8, 0.4f)
            .Room(0.3f, 0.84f)
            .Add(0.75f);

        // Without holds, every digit is a separate note of one step. Part keeps rendered sounds by
        // key and length, so these 192 notes need only 13 keys.
        song.Part()
            .Figure(Voice.Strings, 0, "D3+F3+A3 D3+F3+A3 D3+F3+Bb3 D3+F3+Bb3 D3+G3+Bb3 D3+G3+Bb3 C#3+E3+A3 C#3+E3+A3", "0010001000100201")
            .Figure(Voice.Strings, 4, "D4+G4+Bb4 D4+G4+Bb4 C#4+E4+A4 C#4+E4+A4", "0010001000100201", 0.7f)
            .Room(0.25f)
            .Add(0.34f, duck: 0.2f);
        song.Part().Figure(Voice.Bass, 0, "D1+D2 D1+D2 Bb1+Bb2 Bb1+Bb2 G1+G2 G1+G2 A1+A2 A1+A2", "0---------------").Add(0.34f, duck: 0.3f);
        song.Part().Figure(Voice.Pad, 0, chords, "*---------------").Room(0.4f, 0.85f).Add(0.22f);
        // The second melody adds a quieter, lower voice to bars 4 to 7 of the first.
        song.Part()
            .Melody(
                Voice.Brass,
                2,
                "D4 - - - - - F4 - | D4 - - - - - - - | G4 - - - - - Bb4 - | A4 - G4 - D4 - - - | A4 - - - - - C#5 - | E5 - - - - - - -"
            )
            .Melody(Voice.Brass, 4, "D4 - - - - - - - | D4 - - - - - - - | E4 - - - - - A4 - | C#5 - - - - - - -", gain: 0.7f)
            .Room(0.35f, 0.84f)
            .Add(0.3f);
        return song.ToClip("Start line", loudness: 0.14f);
    }
}
