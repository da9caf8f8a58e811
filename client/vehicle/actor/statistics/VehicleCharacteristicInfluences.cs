using Zorvik.Common;

namespace Vehicle;

/// <summary>What affects a characteristic of a car.</summary>
public enum CharacteristicInfluer
{
    Part = 0,
    Module = 1,

    /// <summary>The model itself affects the characteristic.</summary>
    Premium = 2,
}

/// <summary>A value that is added to the influence of a car's parts. It corrects the influence if two related parts have different levels.</summary>
/// <param name="roadType">Null applies to every type of road.</param>
public sealed class VehicleCharacteristicInfluenceModifier(float partAdditionalInfluence, RoadType? roadType) : IDeletable
{
    public bool Modify(RoadType road, ref float partInfluence)
    {
        if (roadType is { } own && own != road)
            return false;
        partInfluence += partAdditionalInfluence;
        return true;
    }

    public void Delete() { }
}

/// <summary>The influence of parts, modules and the model on one characteristic of a car.</summary>
public sealed class VehicleCharacteristicInfluences : IDeletable
{
    private float _partInfluence;
    private float _modulesInfluence;
    private float _premiumInfluence;
    private Dictionary<RoadType, float>? _partAdditiveInfluence;
    private List<VehicleCharacteristicInfluenceModifier>? _influenceModifiers;

    /// <param name="roadTypes">Types of road on which a part has an influence. Null or empty for all types.</param>
    public void AddInfluence(CharacteristicInfluer influer, float influence, List<RoadType>? roadTypes)
    {
        switch (influer)
        {
            case CharacteristicInfluer.Part when roadTypes is { Count: > 0 }:
                _partAdditiveInfluence ??= new Dictionary<RoadType, float>(roadTypes.Count);
                foreach (RoadType road in roadTypes)
                    _partAdditiveInfluence[road] = _partAdditiveInfluence.GetValueOrDefault(road) + influence;
                break;
            case CharacteristicInfluer.Part:
                _partInfluence += influence;
                break;
            case CharacteristicInfluer.Module:
                _modulesInfluence += influence;
                break;
            case CharacteristicInfluer.Premium:
                _premiumInfluence += influence;
                break;
            default:
                throw new NotImplementedException($"Unknown influence {influer}");
        }
    }

    public void AddModifier(float additiveInfluence, List<RoadType>? roadTypes)
    {
        _influenceModifiers ??= [];
        if (roadTypes is null)
            _influenceModifiers.Add(new VehicleCharacteristicInfluenceModifier(additiveInfluence, null));
        else
            foreach (RoadType road in roadTypes)
                _influenceModifiers.Add(new VehicleCharacteristicInfluenceModifier(additiveInfluence, road));
    }

    /// <summary>Returns the level of the characteristic, from 0 to 1.</summary>
    public float ComputeDynamicLevel(CraftingSettings craftingSettings, DynamicCharacteristic characteristic, RoadType roadType) =>
        craftingSettings.ComputeInfluence(characteristic, ComputePartInfluence(roadType), _modulesInfluence, _premiumInfluence);

    public float ComputeInfluence(CharacteristicInfluer influer, RoadType roadType) =>
        influer switch
        {
            CharacteristicInfluer.Part => ComputePartInfluence(roadType),
            CharacteristicInfluer.Module => _modulesInfluence,
            CharacteristicInfluer.Premium => _premiumInfluence,
            _ => throw new NotImplementedException($"Unknown influence {influer}"),
        };

    public void Delete()
    {
        foreach (VehicleCharacteristicInfluenceModifier modifier in _influenceModifiers ?? [])
            modifier.Delete();
        _influenceModifiers = null;
    }

    private float ComputePartInfluence(RoadType roadType)
    {
        float influence = _partInfluence + (_partAdditiveInfluence?.GetValueOrDefault(roadType) ?? 0f);
        foreach (VehicleCharacteristicInfluenceModifier modifier in _influenceModifiers ?? [])
            modifier.Modify(roadType, ref influence);
        return influence;
    }
}
