using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Cars = Vehicle.Catalog;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A single-player championship, in which each race can bring up to three stars.</summary>
public sealed class ChampionshipSolo : StaticEvent
{
    private const int None = -1;

    [DtdSerializeField]
    internal List<Reward> _completeRewards = [];

    [DtdSerializeField]
    internal int _suggestedIP = None;

    [DtdSerializeField]
    internal int _derbyMinIP = None;

    [DtdSerializeField]
    internal int _derbyMaxIP = None;

    [DtdSerializeField, NotCompared]
    internal List<int> _neededValidatedChampionshipToUnlock = [];

    public ChampionshipSolo() => _type = MapElementType.ChampionshipSolo;

    /// <summary>The rewards for winning all stars of the championship.</summary>
    public List<Reward> CompleteRewards
    {
        get => _completeRewards;
        set => _completeRewards = value;
    }

    /// <summary>The recommended performance index of the car, or -1.</summary>
    public int SuggestedIP
    {
        get => _suggestedIP;
        set => _suggestedIP = value;
    }

    public override int OpponentsMinIP
    {
        get => _derbyMinIP;
        set => _derbyMinIP = value;
    }

    public override int OpponentsMaxIP
    {
        get => _derbyMaxIP;
        set => _derbyMaxIP = value;
    }

    /// <summary>
    /// The championships that unlock this one. The player needs a star in each of their races. Computed from the progression paths.
    /// </summary>
    public List<int> NeededValidatedChampionshipToUnlock => _neededValidatedChampionshipToUnlock;

    /// <summary>Returns the car class that the championship's icon shows.</summary>
    public Class GetEventClass() =>
        _vehicleDescriptions.Count > 0 ? VehicleHelpers.GetVehicleClass(_vehicleDescriptions[0])
        : _vehicleClasses.Count > 0 ? _vehicleClasses.GetByte(0)
        : Class.A;

    public bool IsSubClassCanDoChampionship(SubClass subClass) =>
        _vehicleClasses.Contains(Cars.ClassesBySubClass[subClass]) || _vehicleSubClasses.Contains(subClass);

    public override void Clone(Element source)
    {
        base.Clone(source);
        var other = (ChampionshipSolo)source;
        _suggestedIP = other._suggestedIP;
        _derbyMinIP = other._derbyMinIP;
        _derbyMaxIP = other._derbyMaxIP;
        _completeRewards = Reward.CloneList(other._completeRewards, includeZeroRewards: true);
        _neededValidatedChampionshipToUnlock = [.. other._neededValidatedChampionshipToUnlock];
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Rewards.Value] = Reward.ListToJSONArray(_completeRewards, ignoreEmpty: true);
        return json;
    }
}
