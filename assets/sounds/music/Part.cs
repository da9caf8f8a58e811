namespace Zorvik.Assets.Sounds;

/// <summary>A part of a song with its own volume and effects, such as the drums. Steps are sixteenth notes. Bars are counted from 0.</summary>
internal sealed class Part(Song song)
{
    private const char Hold = '-';
    private const char Rest = '.';
    private const char Chord = '*';

    private readonly Tape _tape = new(song.Length);
    private readonly Dictionary<(Voice, int, int, bool), Wave> _played = [];

    /// <summary>Adds drum beats: x normal, X louder, o softer. The rhythm repeats for the given number of bars.</summary>
    public Part Beat(Wave drum, int bar, int bars, string rhythm, float gain = 1f, float pan = 0f)
    {
        foreach ((int step, char hit) in Steps(bar, bars, rhythm))
        {
            float loudness =
                hit == 'X' ? 1.25f
                : hit == 'o' ? 0.45f
                : 1f;
            _tape.AddSound(drum, song.At(step), gain * loudness, pan);
        }
        return this;
    }

    /// <summary>Adds a kick drum, which briefly lowers the volume of other parts.</summary>
    public Part Kick(Wave drum, int bar, int bars, string rhythm, float gain = 1f)
    {
        song.MarkKicks(Steps(bar, bars, rhythm).Select(static hit => hit.Step));
        return Beat(drum, bar, bars, rhythm, gain);
    }

    /// <summary>Plays one chord per bar in a repeating rhythm.</summary>
    /// <param name="chords">For example "A3+C4+E4 F3+A3+C4".</param>
    /// <param name="rhythm">
    /// One character per step: a digit plays a note of the chord (0 is the first), * plays all notes, - holds them, and . is silence.
    /// </param>
    public Part Figure(Voice voice, int bar, string chords, string rhythm, float gain = 1f)
    {
        string[] perBar = Words(chords);
        for (int i = 0; i < perBar.Length; i++)
        {
            int[] chord = [.. perBar[i].Split('+').Select(KeyOf)];
            int start = i * Song.StepsPerBar % rhythm.Length;
            string own = rhythm[start..Math.Min(rhythm.Length, start + Song.StepsPerBar)];
            for (int step = 0; step < own.Length; step++)
            {
                if (own[step] is Hold or Rest)
                    continue;
                int length = 1;
                while (step + length < own.Length && own[step + length] == Hold)
                    length++;
                int[] keys = own[step] == Chord ? chord : [chord[(own[step] - '0') % chord.Length]];
                foreach (int key in keys)
                    Play(voice, key, (bar + i) * Song.StepsPerBar + step, length, gain);
            }
        }
        return this;
    }

    /// <summary>Plays a melody such as "E5 - D5 .", where - holds the note and . is silence.</summary>
    /// <param name="steps">Duration of each entry of the melody, in steps.</param>
    public Part Melody(Voice voice, int bar, string notes, int steps = 2, float gain = 1f, int transpose = 0)
    {
        string[] words = Words(notes);
        for (int i = 0; i < words.Length; i++)
        {
            if (words[i][0] is Hold or Rest)
                continue;
            int length = 1;
            while (i + length < words.Length && words[i + length][0] == Hold)
                length++;
            Play(voice, KeyOf(words[i]) + transpose, bar * Song.StepsPerBar + i * steps, length * steps, gain);
        }
        return this;
    }

    /// <summary>Adds a long sound that ends where a bar begins.</summary>
    public Part Towards(Wave sound, int bar, float gain = 1f)
    {
        _tape.AddSound(sound, song.At(bar * Song.StepsPerBar) - sound.Samples.Length + song.Length, gain, 0f);
        return this;
    }

    public Part Echo(int steps, float share)
    {
        _tape.Echo(song.At(steps), share);
        return this;
    }

    public Part Room(float share, float hold = 0.8f)
    {
        _tape.Room(share, hold);
        return this;
    }

    public void Add(float gain, float duck = 0f) => song.Add(_tape, gain, duck);

    private void Play(Voice voice, int key, int step, int length, float gain)
    {
        int at = song.At(step);
        if (!voice.IsWide)
        {
            _tape.AddSound(Sound(voice, key, length, isRight: false), at, gain, voice.Pan);
            return;
        }
        _tape.AddSound(Sound(voice, key, length, isRight: false), at, gain, -0.8f);
        _tape.AddSound(Sound(voice, key, length, isRight: true), at, gain, 0.8f);
    }

    private Wave Sound(Voice voice, int key, int length, bool isRight)
    {
        if (_played.TryGetValue((voice, key, length, isRight), out Wave? sound))
            return sound;
        float pitch = 440f * MathF.Pow(2f, (key - 69) / 12f);
        return _played[(voice, key, length, isRight)] = voice.Play(pitch, length * song.StepTime, isRight ? 1.0031f : 1f);
    }

    private static IEnumerable<(int Step, char Hit)> Steps(int bar, int bars, string rhythm)
    {
        for (int i = 0; i < bars * Song.StepsPerBar; i++)
            if (rhythm[i % rhythm.Length] is var hit and not Rest)
                yield return (bar * Song.StepsPerBar + i, hit);
    }

    private static string[] Words(string text) => text.Split([' ', '|', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Returns the MIDI number of a note; A4 is 69.</summary>
    private static int KeyOf(string note)
    {
        int key = "C D EF G A B".IndexOf(note[0]);
        int sharp =
            note[1] is '#' ? 1
            : note[1] is 'b' ? -1
            : 0;
        return key + sharp + (note[^1] - '0' + 1) * 12;
    }
}
