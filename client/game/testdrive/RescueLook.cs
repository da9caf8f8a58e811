namespace Zorvik.Driving;

/// <summary>Draws a car that isn't quite there: just put back and still growing solid, or leaving the race.</summary>
public sealed class RescueLook : Component
{
    private readonly List<Part> _parts = [];
    private float _opacity = 1f;

    private readonly record struct Part(Renderer Renderer, Material?[] Solid, Material?[] Glassy, bool IsShown);

    /// <param name="opacity">0 hides the car, 1 shows it as it is.</param>
    public void Show(float opacity)
    {
        if (opacity == _opacity) return;
        if (_opacity == 1f) PutOn();
        foreach (Part part in _parts)
        {
            part.Renderer.Enabled = part.IsShown && opacity > 0f;
            for (int i = 0; i < part.Solid.Length; i++)
                if (part.Glassy[i] is { } glass) glass.Color = part.Solid[i]!.Color.WithAlpha(part.Solid[i]!.Color.A * opacity);
        }
        if (opacity == 1f) TakeOff();
        _opacity = opacity;
    }

    private void PutOn()
    {
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // What it left on the road and in the air doesn't go with it.
            if (renderer is ParticleSystem || renderer.GetComponentInParent<SkidmarksRenderer>(includeInactive: true) is not null) continue;
            Material?[] solid = renderer.SharedMaterials;
            // Its shade is glassy already.
            if (GhostLook.IsGlassy(renderer)) solid = [.. solid.Select(static one => one is null ? null : new Material(one))];
            Part part = new(renderer, renderer.SharedMaterials, GhostLook.IsGlassy(renderer) ? solid : GhostLook.MakeGlassy(solid), renderer.Enabled);
            renderer.SharedMaterials = part.Glassy;
            _parts.Add(part);
        }
    }

    private void TakeOff()
    {
        foreach (Part part in _parts) part.Renderer.SharedMaterials = part.Solid;
        _parts.Clear();
    }
}
