/*
 * Stores a name and three numbers for a quantity price and leaves the arithmetic to PivotCurve and
 * PriceSteps. It keeps no results of its own, so Compute, Round and Ceil depend only on their
 * arguments and the current fields.
 */
using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>
/// The price of several units together. `_pivotUnitNeeded` units cost `_pivotUnitCost`, and a curve gives the prices of other quantities.
/// </summary>
public sealed class PivotModifier : StoredRecord
{
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal float _pivotUnitCost = 1f;

    [DtdSerializeField]
    internal float _pivotUnitNeeded = 1f;

    /// <inheritdoc cref="BezierModifier._modulo"/>
    [DtdSerializeField]
    internal float _modulo = 1f;

    /// <summary>
    /// Leaves the field defaults: an empty name and 1 for each number.
    /// </summary>
    public PivotModifier() { }

    public PivotModifier(string name) => _name = name;

    public PivotModifier(PivotModifier other)
        : this(other._name, other._pivotUnitCost, other._pivotUnitNeeded, other._modulo) { }

    public PivotModifier(string name, float pivotUnitCost, float pivotUnitNeeded, float modulo)
    {
        _name = name;
        _pivotUnitCost = pivotUnitCost;
        _pivotUnitNeeded = pivotUnitNeeded;
        _modulo = modulo;
    }

    /// <summary>A modifier whose values have to be set before use.</summary>
    public static PivotModifier Default => new("Default", 1f, 1f, 1f);

    /// <summary>
    /// Built anew on each access, so a changed field takes effect with the next call.
    /// </summary>
    internal PivotCurve Curve => new(_pivotUnitCost, _pivotUnitNeeded, _modulo);

    public float Compute(float t, float baseUnitCost) => Curve.Compute(t, baseUnitCost);

    /// <summary>
    /// Rounding needs only the step, so no curve is built here.
    /// </summary>
    public float Round(float value) => PriceSteps.Round(value, _modulo);

    public float Ceil(float value) => Curve.Ceil(value);

    /// <summary>
    /// The name isn't written, so the result alone doesn't tell which modifier it came from.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.PivotUnitCost.Value] = JSONNode.Text(_pivotUnitCost),
            [Keys.PivotUnitNeeded.Value] = JSONNode.Text(_pivotUnitNeeded),
            [Keys.Modulo.Value] = JSONNode.Text(_modulo),
        };

    /// <summary>
    /// For Default this gives "Pivot[Default, 1, 1, 1]".
    /// </summary>
    public override string ToString() => $"Pivot[{_name}, {_pivotUnitCost}, {_pivotUnitNeeded}, {_modulo}]";
}
