using Zorvik.AI.Internal;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.AI;

/// <summary>
/// How much the rivals tire during a race, in metres. They slow down as if their lead over the player were greater by this distance.
/// </summary>
public sealed class ExhaustionProfileSet : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal ExhaustionProfile _worst = new();

    [DtdSerializeField]
    internal ExhaustionProfile _best = new();

    public ExhaustionProfileSet(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>Shares the profiles of the other set.</summary>
    public ExhaustionProfileSet(ExhaustionProfileSet other, int uniqueID)
        : this(uniqueID) => (_name, _worst, _best) = (other._name, other._worst, other._best);

    public int UniqueID => _uniqueID;
    public string Name => _name;

    /// <param name="t">The rival's position on the grid: 0 is the first, 1 the last.</param>
    public float Evaluate(float t, float raceCompletion) => ExhaustionProfile.LerpAndEvaluate(_best, _worst, t, raceCompletion);

    public void OnPreSerialize(ICatalog catalog)
    {
        _worst.OnPreSerialize(catalog);
        _best.OnPreSerialize(catalog);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        _worst.OnPostDeserialize(catalog);
        _best.OnPostDeserialize(catalog);
    }
}
