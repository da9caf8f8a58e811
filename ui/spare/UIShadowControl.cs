/// <summary>Applies the same settings to the shadows of its object and of all descendants.</summary>
public sealed class UIShadowControl : Component
{
    [Authored]
    internal Vector2 _effectDistance = Vector2.One;

    [Authored]
    internal Color _effectColor = new(0f, 0f, 0f, 0.7f);

    /// <summary>Applies the settings to the shadows. Must be called after the whole screen was created.</summary>
    public void Apply()
    {
        foreach (Shadow shadow in GetComponentsInChildren<Shadow>(includeInactive: true))
        {
            shadow.EffectDistance = _effectDistance;
            shadow.EffectColor = _effectColor;
        }
    }
}
