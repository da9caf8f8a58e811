namespace Engine;

/// <summary>A sound in the mixer. The main thread controls it, and the device's thread plays it. The threads don't use locks.</summary>
internal sealed class Voice
{
    private const int Free = 0;
    private const int Filling = 1;
    private const int Playing = 2;
    private const int Ending = 3;

    private volatile int _state = Free;
    private SoundClip? _clip;
    private volatile bool _loops;
    private volatile float _left;
    private volatile float _right;
    private volatile float _step;
    private volatile float _lowPass;
    private volatile float _echo;

    // While the voice plays, only the device's thread uses these fields.
    private readonly SoundFilter _filter = new();
    private double _position;
    private float _leftNow;
    private float _rightNow;
    private float _echoNow;
    private bool _isFresh;

    /// <summary>The playback that controls the voice. Voices are reused: after the sound has ended, this is null or another playback.</summary>
    public object? Owner { get; private set; }

    public bool IsFree => _state == Free;
    public float Loudness => MathF.Max(_left, _right);

    public bool Loops
    {
        set => _loops = value;
    }

    public void Begin(object owner, SoundClip clip, double position, bool loops)
    {
        _state = Filling;
        Owner = owner;
        _clip = clip;
        _position = position;
        _loops = loops;
        _isFresh = true;
    }

    public void SetTargets(float gain, float pan, float pitch, float lowPass, float echo)
    {
        // Equal-power panning, scaled so that the centre has full volume on both sides.
        float angle = (Maths.Clamp(pan, -1f, 1f) + 1f) * (MathF.PI / 4f);
        _left = gain * MathF.Min(1f, MathF.Sqrt(2f) * MathF.Cos(angle));
        _right = gain * MathF.Min(1f, MathF.Sqrt(2f) * MathF.Sin(angle));
        _step = pitch;
        _lowPass = lowPass;
        _echo = echo * MathF.Max(_left, _right);
    }

    public void Start()
    {
        if (_state == Filling)
            _state = Playing;
    }

    public void End()
    {
        Owner = null;
        if (_state == Filling)
            _state = Free;
        else
            Interlocked.CompareExchange(ref _state, Ending, Playing);
    }

    /// <summary>Releases the clip once it is no longer playing.</summary>
    public void ReleaseClip()
    {
        if (_state == Free && _clip is not null)
        {
            _clip = null;
            Owner = null;
        }
    }

    /// <summary>Adds the next block to both channels. Runs on the device's thread.</summary>
    public void Mix(Span<float> left, Span<float> right, VoiceMixer.Scratch scratch, int rate)
    {
        int state = _state;
        if (state is not (Playing or Ending))
            return;
        SoundClip clip = _clip!;
        double step = (double)_step * clip.Rate / rate;
        float leftGoal = state == Ending ? 0f : _left;
        float rightGoal = state == Ending ? 0f : _right;
        if (_isFresh)
        {
            // A sound starts at full volume from its beginning, but fades in from anywhere else.
            bool isAtBeginning = _position == 0.0;
            _leftNow = isAtBeginning ? leftGoal : 0f;
            _rightNow = isAtBeginning ? rightGoal : 0f;
            _filter.Reset();
            _echoNow = 0f;
            _isFresh = false;
        }

        int frames = left.Length;
        bool isStereo = clip.Channels == 2;
        Resampler.Read(clip, _position, step, _loops, frames, scratch);
        Span<float> first = scratch.First.AsSpan(0, frames);
        Span<float> second = isStereo ? scratch.Second.AsSpan(0, frames) : first;
        if (_lowPass < SoundSource.NoLowPass)
            _filter.Apply(first, isStereo ? second : default, _lowPass / rate);

        float leftRise = (leftGoal - _leftNow) / frames;
        float rightRise = (rightGoal - _rightNow) / frames;
        for (int i = 0; i < frames; i++)
        {
            left[i] += first[i] * (_leftNow += leftRise);
            right[i] += second[i] * (_rightNow += rightRise);
        }
        _leftNow = leftGoal;
        _rightNow = rightGoal;
        Send(first, scratch.Echo, state == Ending ? 0f : _echo);

        _position += step * frames;
        if (_loops && clip.Frames > 0)
            _position %= clip.Frames;
        if (state == Ending || _position >= clip.Frames)
            _state = Free;
    }

    /// <summary>Adds the voice's sound to the input of the reverb.</summary>
    private void Send(ReadOnlySpan<float> sound, Span<float> echo, float goal)
    {
        if (goal == 0f && _echoNow == 0f)
            return;
        float rise = (goal - _echoNow) / sound.Length;
        for (int i = 0; i < sound.Length; i++)
            echo[i] += sound[i] * (_echoNow += rise);
        _echoNow = goal;
    }
}
