using Zorvik.Serialization;

namespace Vehicle;

/// <summary>How the player gets the parts of a type.</summary>
public enum PartTypePartsProgression
{
    None = 0,
    Linear = 1,

    /// <summary>As he likes: they only change the look.</summary>
    Open = 2,
}

/// <summary>A kind of part: engine, tyres, front wing.</summary>
public sealed class PartType : IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal string _name = "";
    [DtdSerializeField] internal PartTypeParenting? _partParenting;
    [DtdSerializeField] internal PartTypePlayerInteractions? _playerInteractions;

    public int UniqueID => _uniqueID;
    public string Name => _name;

    /// <summary>One sees its parts on the car.</summary>
    public bool HasGraphics => _partParenting is not null;
    public PartTypePartsProgression PartsProgression => _playerInteractions?.PartsProgression ?? PartTypePartsProgression.None;

    public bool IsCosmetic() => HasGraphics && PartsProgression == PartTypePartsProgression.Open;
}

/// <summary>How the parts of a type are put onto a car.</summary>
public sealed class PartTypeParenting;

/// <summary>How the player meets the parts of a type.</summary>
public sealed class PartTypePlayerInteractions
{
    [DtdSerializeField] internal PartTypePartsProgression _partsProgression = PartTypePartsProgression.Linear;

    public PartTypePartsProgression PartsProgression { get => _partsProgression; set => _partsProgression = value; }
}
