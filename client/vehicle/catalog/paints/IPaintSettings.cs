using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>How a paint colours a car. Each class is for one target, whose materials it knows by their names.</summary>
public abstract class IPaintSettings : StoredRecord
{
    [DtdSerializeField] internal string _name = "Unamed";

    public string Name { get => _name; set => _name = value; }

    public abstract PaintTarget GetTarget();

    /// <summary>Texts of which a paintable material has one in its name. Without any, everything is painted.</summary>
    public abstract string[] GetPaintableMaterialNames();

    /// <summary>Colours a material. Only what its shader knows is written.</summary>
    public virtual void ApplySettings(Material material)
    {
    }

    /// <summary>Paints all materials of a renderer that has a paintable one among them.</summary>
    public void TryApplySettings(Renderer renderer)
    {
        if (!IsPaintable(renderer)) return;
        foreach (Material? material in renderer.Materials)
            if (material != null) ApplySettings(material);
    }

    private protected static void Set(Material material, string property, float value)
    {
        if (material.HasProperty(property)) material.SetFloat(property, value);
    }

    private protected static void Set(Material material, string property, Color value)
    {
        if (material.HasProperty(property)) material.SetColor(property, value);
    }

    private bool IsPaintable(Renderer renderer)
    {
        string[] names = GetPaintableMaterialNames();
        if (names.Length == 0) return true;
        foreach (Material? material in renderer.SharedMaterials)
        {
            if (material == null)
            {
                Logger.LogError(nameof(IPaintSettings), "A shared material is here but null. This means an issue occured when merging "
                    + $"the actor ! Renderer : {renderer.Name}");
                return false;
            }
            string name = material.Name;
            if (Array.Exists(names, paintable => name.Contains(paintable, StringComparison.Ordinal))) return true;
        }
        return false;
    }
}

public static class PaintSettingsFactory
{
    /// <summary>New settings for a target; none for a number that stands for no target.</summary>
    public static IPaintSettings? Instantiate(PaintTarget target) => target switch
    {
        PaintTarget.BodyPrimary => new PaintBodyPrimarySettings(),
        PaintTarget.BodySecondary => new PaintBodySecondarySettings(),
        PaintTarget.WheelPrimary => new PaintRimPrimarySettings(),
        PaintTarget.WheelSecondary => new PaintRimSecondarySettings(),
        _ => null,
    };
}
