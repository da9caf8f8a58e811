/*
 * Makes the materials of a car opaque each time the garage reports a loaded car. The component
 * listens to the garage only while it is enabled, and the static ApplyBaseAlpha needs no instance.
 */
using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Rendering;

/// <summary>Makes the cars in the garage opaque.</summary>
public sealed class KivoCarPreviewAlpha : Component
{
    /// <summary>
    /// Binary 1111, one bit for each of the four colour channels.
    /// </summary>
    private const float AllChannels = 15f;

    private static readonly PropertyId _colorMask = "_ColorMask";
    private static readonly PropertyId _baseAlpha = "_baseAlpha";

    public static void ApplyBaseAlpha(Actor actor)
    {
        // Inactive renderers are included, so that parts which are switched on later are opaque
        // too.
        foreach (Renderer renderer in actor.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            foreach (Material? material in renderer.Materials)
            {
                if (material == null)
                    continue;
                // Materials can have different shaders, so each property is set only where it
                // exists.
                if (material.HasProperty(_colorMask))
                    material.SetFloat(_colorMask, AllChannels);
                if (material.HasProperty(_baseAlpha))
                    material.SetFloat(_baseAlpha, 1f);
            }
        }
    }

    protected override void OnEnable()
    {
        if (VehicleGarage.TryGetInstance is { } garage)
            garage.VehicleLoaded += ApplyBaseAlpha;
    }

    protected override void OnDisable()
    {
        // Without a garage there is no event left to unsubscribe from.
        if (VehicleGarage.TryGetInstance is { } garage)
            garage.VehicleLoaded -= ApplyBaseAlpha;
    }
}
