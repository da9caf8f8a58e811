using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Settings for how a paint colours a car. Each subclass is for one <see cref="PaintTarget"/>.</summary>
public abstract class IPaintSettings : StoredRecord
{
    [DtdSerializeField]
    internal string _name = "Unamed";

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public abstract PaintTarget GetTarget();

    /// <summary>Returns parts of the names of paintable materials. Empty if all materials are paintable.</summary>
    public abstract string[] GetPaintableMaterialNames();

    /// <summary>Sets the properties of a material. Ignores properties that its shader doesn't have.</summary>
    public virtual void ApplySettings(Material material) { }

    /// <summary>Paints all materials of a renderer if one of them is paintable.</summary>
    public void TryApplySettings(Renderer renderer)
    {
        if (!IsPaintable(renderer))
            return;
        foreach (Material? material in renderer.Materials)
            if (material != null)
                ApplySettings(material);
    }

    private protected static void Set(Material material, string property, float value)
    {
        if (material.HasProperty(property))
            material.SetFloat(property, value);
    }

    private protected static void Set(Material material, string property, Color value)
    {
        if (material.HasProperty(property))
            material.SetColor(property, value);
    }

    private bool IsPaintable(Renderer renderer)
    {
        string[] names = GetPaintableMaterialNames();
        if (names.Length == 0)
            return true;
        foreach (Material? material in renderer.SharedMaterials)
        {
            if (material == null)
            {
                Logger.LogError(
                    nameof(IPaintSettings),
                    "A shared material is here but null. This means an issue occured when merging "
                        + $"the actor ! Renderer : {renderer.Name}"
                );
                return false;
            }
            string name = material.Name;
            if (Array.Exists(names, paintable => name.Contains(paintable, StringComparison.Ordinal)))
                return true;
        }
        return false;
    }
}

public static class PaintSettingsFactory
{
    /// <summary>Creates settings for a target. Returns null for an unknown value.</summary>
    public static IPaintSettings? Instantiate(PaintTarget target) =>
        target switch
        {
            PaintTarget.BodyPrimary => new PaintBodyPrimarySettings(),
            PaintTarget.BodySecondary => new PaintBodySecondarySettings(),
            PaintTarget.WheelPrimary => new PaintRimPrimarySettings(),
            PaintTarget.WheelSecondary => new PaintRimSecondarySettings(),
            _ => null,
        };
}
