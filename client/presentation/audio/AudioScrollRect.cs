namespace Zorvik.UI;

/// <summary>Plays a sound while a list scrolls fast.</summary>
public sealed class AudioScrollRect : Component
{
    /// <summary>Scroll speed from which the sound plays, in units of the content per second.</summary>
    [Authored]
    internal float _velocityMin = 100f;

    private SoundSource? _source;
    private ScrollView? _rect;

    protected override void OnFirstFrame()
    {
        _source = GetComponent<SoundSource>();
        _rect = GetComponent<ScrollView>();
        if (_source != null)
            _source.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (_source != null && _rect != null)
            _source.Enabled = _rect.Velocity.Length >= _velocityMin;
    }
}
