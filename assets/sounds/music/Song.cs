namespace Zorvik.Assets.Sounds;

/// <summary>A piece of music that loops, with bars of four beats.</summary>
internal sealed class Song
{
    public const int StepsPerBar = 16;

    private readonly Tape _tape;
    private readonly List<int> _kicks = [];

    /// <param name="tempo">Beats per minute.</param>
    public Song(float tempo, int bars)
    {
        StepTime = 15f / tempo;
        Length = At(bars * StepsPerBar);
        _tape = new Tape(Length);
    }

    /// <summary>In samples.</summary>
    public int Length { get; }

    /// <summary>The length of a sixteenth in seconds.</summary>
    public float StepTime { get; }

    /// <summary>Returns the start of a step, in samples.</summary>
    public int At(int step) => (int)Math.Round((double)step * StepTime * Wave.Rate);

    public Part Part() => new(this);

    /// <summary>Adds the times of kick drums, at which other parts get quieter.</summary>
    public void MarkKicks(IEnumerable<int> steps) => _kicks.AddRange(steps.Select(At));

    /// <param name="duck">How much quieter the part gets at each kick, from 0 to 1.</param>
    public void Add(Tape part, float gain, float duck)
    {
        if (duck > 0f)
            part.Duck(_kicks, duck, At(4));
        _tape.Mix(part, gain);
    }

    public SoundClip ToClip(string name, float loudness) => _tape.ToClip(name, loudness);
}
