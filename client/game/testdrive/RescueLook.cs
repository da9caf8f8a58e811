using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>A car that was just put back is a ghost that grows solid again: until then others drive through it.</summary>
[FrameOrder(20)]
public sealed class RescueLook : Component
{
    /// <summary>How much of the car one sees at first.</summary>
    private const float Faintest = 0.25f;

    private readonly List<Part> _parts = [];
    private BackOnTrackContext _rescue = null!;

    private readonly record struct Part(Renderer Renderer, Material?[] Solid, Material?[] Glassy);

    protected override void OnFirstFrame() => _rescue = GetComponent<CarDynamics>()!.BackOnTrackContext;

    protected override void OnFrame()
    {
        bool isFading = _rescue is { IsDoneSuccessfully: true, IsDeactivating: true };
        if (isFading && _parts.Count == 0) PutOn();
        else if (!isFading && _parts.Count > 0) TakeOff();
        float opacity = 1f - (1f - Faintest) * _rescue.ActivationCoefficient;
        foreach (Part part in _parts)
            for (int i = 0; i < part.Solid.Length; i++)
                if (part.Glassy[i] is { } glass) glass.Color = part.Solid[i]!.Color.WithAlpha(opacity);
    }

    private void PutOn()
    {
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (GhostLook.IsGlassy(renderer)) continue;
            Material?[] solid = renderer.SharedMaterials;
            Part part = new(renderer, solid, GhostLook.MakeGlassy(solid));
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
