namespace Zorvik.UI;

/// <summary>A list that is heard while it runs fast.</summary>
public sealed class AudioScrollRect : Component
{
    /// <summary>Speeds at which the list begins to sound, in units of the content a second.</summary>
    [Authored] internal float _velocityMin = 100f;

    private SoundSource? _source;
    private ScrollView? _rect;

    protected override void OnFirstFrame()
    {
        (_source, _rect) = (GetComponent<SoundSource>(), GetComponent<ScrollView>());
        if (_source != null) _source.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (_source != null && _rect != null) _source.Enabled = _rect.Velocity.Length >= _velocityMin;
    }
}
