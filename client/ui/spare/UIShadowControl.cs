/// <summary>One shadow for all that throws one below it.</summary>
public sealed class UIShadowControl : Component
{
    [Authored] internal Vector2 _effectDistance = Vector2.One;
    [Authored] internal Color _effectColor = new(0f, 0f, 0f, 0.7f);

    /// <summary>Called by whoever builds a screen, once all of it is there.</summary>
    public void Apply()
    {
        foreach (Shadow shadow in GetComponentsInChildren<Shadow>(includeInactive: true))
            (shadow.EffectDistance, shadow.EffectColor) = (_effectDistance, _effectColor);
    }
}
