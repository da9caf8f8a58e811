/// <summary>A sound with variations: picks one of several sources by weight, and varies its pitch and volume.</summary>
public sealed class EnhancedAudioComponent : Component
{
    private const float MinVolume = -100f;

    [Authored]
    internal List<SoundSource> _audioSources = [];

    [Authored]
    internal List<float> _randomWeights = [];

    [Authored]
    internal bool _avoidSameAudioSourceTwice;

    [Authored]
    internal bool _useRandomPitch = true;

    [Authored]
    internal float _lowerRandomPitchRange = 1f;

    [Authored]
    internal float _upperRandomPitchRange = 1f;

    [Authored]
    internal bool _avoidSamePitchTwice;

    [Authored]
    internal bool _useRandomVolume = true;

    [Authored]
    internal float _lowerRandomVolumeRange;

    [Authored]
    internal float _upperRandomVolumeRange;

    [Authored]
    internal bool _avoidSameVolumeTwice;

    private SoundSource? _lastAudioSourceUsed;
    private float _lastPitchUsed;
    private float _lastVolumeUsed;

    /// <summary>The sources from which one is drawn. Sorted by weight after the first draw.</summary>
    public List<SoundSource> AudioSources
    {
        get => _audioSources;
        set => _audioSources = value;
    }

    /// <summary>The weight of each source, in the same order.</summary>
    public List<float> RandomWeights
    {
        get => _randomWeights;
        set => _randomWeights = value;
    }

    public bool AvoidSameAudioSourceTwice
    {
        get => _avoidSameAudioSourceTwice;
        set => _avoidSameAudioSourceTwice = value;
    }

    public bool UseRandomPitch
    {
        get => _useRandomPitch;
        set => _useRandomPitch = value;
    }

    public float LowerRandomPitchRange
    {
        get => _lowerRandomPitchRange;
        set => _lowerRandomPitchRange = ClampPitch(value);
    }

    public float UpperRandomPitchRange
    {
        get => _upperRandomPitchRange;
        set => _upperRandomPitchRange = ClampPitch(value);
    }

    public bool UseRandomVolume
    {
        get => _useRandomVolume;
        set => _useRandomVolume = value;
    }

    /// <summary>The lowest random volume, in decibels.</summary>
    public float LowerRandomVolumeRange
    {
        get => _lowerRandomVolumeRange;
        set => _lowerRandomVolumeRange = ClampVolume(value);
    }

    /// <summary>The highest random volume, in decibels.</summary>
    public float UpperRandomVolumeRange
    {
        get => _upperRandomVolumeRange;
        set => _upperRandomVolumeRange = ClampVolume(value);
    }

    public static float DbToLinear(float dB) => MathF.Pow(10f, dB / 20f);

    public static float LinearToDb(float linear) => 20f * MathF.Log10(linear);

    public SoundSource? GetRandomAudioSource()
    {
        SortByWeight();
        // Don't exclude the last source if it is the only one.
        SoundSource? barred = _avoidSameAudioSourceTwice && _audioSources.Count > 1 ? _lastAudioSourceUsed : null;
        float sum = 0f;
        for (int i = 0; i < _audioSources.Count; i++)
            if (!ReferenceEquals(_audioSources[i], barred))
                sum += _randomWeights[i];

        float draw = SharedRandom.Range(0f, sum);
        float reached = 0f;
        SoundSource? chosen = null;
        for (int i = 0; i < _audioSources.Count; i++)
        {
            if (ReferenceEquals(_audioSources[i], barred) || _randomWeights[i] <= 0f)
                continue;
            chosen = _audioSources[i];
            reached += _randomWeights[i];
            if (draw < reached)
                break;
        }
        if (chosen == null)
            Log.Error("[EnhancedAudioComponent] This isn't supposed to happen.", this);
        else if (_avoidSameAudioSourceTwice)
            _lastAudioSourceUsed = chosen;
        return chosen;
    }

    /// <summary>Returns a random pitch, as a multiple of the recorded one.</summary>
    public float GetRandomPitch() => PickRandom(_lowerRandomPitchRange, _upperRandomPitchRange, _avoidSamePitchTwice, ref _lastPitchUsed);

    /// <summary>Returns a random volume from 0 to 1.</summary>
    public float GetRandomVolume() =>
        DbToLinear(PickRandom(_lowerRandomVolumeRange, _upperRandomVolumeRange, _avoidSameVolumeTwice, ref _lastVolumeUsed));

    private static float PickRandom(float one, float other, bool avoidsLast, ref float last)
    {
        float low = MathF.Min(one, other);
        float high = MathF.Max(one, other);
        float value;
        do
        {
            value = low == high ? low : SharedRandom.Range(low, high);
        } while (low != high && avoidsLast && value == last);
        if (avoidsLast)
            last = value;
        return value;
    }

    /// <summary>Sorts the sources by weight. Sources of equal weight keep their order.</summary>
    private void SortByWeight()
    {
        for (int i = 1; i < _randomWeights.Count; i++)
        {
            for (int k = i; k > 0 && _randomWeights[k - 1] > _randomWeights[k]; k--)
            {
                (_randomWeights[k - 1], _randomWeights[k]) = (_randomWeights[k], _randomWeights[k - 1]);
                (_audioSources[k - 1], _audioSources[k]) = (_audioSources[k], _audioSources[k - 1]);
            }
        }
    }

    private static float ClampPitch(float pitch) => Maths.Clamp(pitch, 0f, SoundSource.MaxPitch);

    private static float ClampVolume(float dB) => Maths.Clamp(dB, MinVolume, 0f);
}
