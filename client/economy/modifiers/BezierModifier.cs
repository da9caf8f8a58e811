using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>A curve from one range of numbers to another, for prices and rewards.</summary>
public sealed class BezierModifier : StoredRecord
{
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal float _exponent = 1f;

    [DtdSerializeField]
    internal float _p1;

    [DtdSerializeField]
    internal float _p2 = 0.33f;

    [DtdSerializeField]
    internal float _p3 = 0.66f;

    [DtdSerializeField]
    internal float _p4 = 1f;

    [DtdSerializeField]
    internal float _inputMin;

    [DtdSerializeField]
    internal float _inputMax = 1f;

    [DtdSerializeField]
    internal float _outputMin;

    [DtdSerializeField]
    internal float _outputMax = 1f;

    /// <summary>The step to which <see cref="Round"/> rounds prices and rewards; 0 for no rounding. <see cref="Compute"/> doesn't round.</summary>
    [DtdSerializeField]
    internal float _modulo = 1f;

    public BezierModifier() { }

    public BezierModifier(string name) => _name = name;

    public BezierModifier(BezierModifier other)
        : this(
            other._name,
            other._exponent,
            other._p1,
            other._p2,
            other._p3,
            other._p4,
            other._inputMin,
            other._inputMax,
            other._outputMin,
            other._outputMax,
            other._modulo
        ) { }

    public BezierModifier(
        string name,
        float exponent,
        float p1,
        float p2,
        float p3,
        float p4,
        float inputMin,
        float inputMax,
        float outputMin,
        float outputMax,
        float modulo
    )
    {
        _name = name;
        _exponent = exponent;
        _p1 = p1;
        _p2 = p2;
        _p3 = p3;
        _p4 = p4;
        _modulo = modulo;
        _inputMin = inputMin;
        _inputMax = inputMax;
        _outputMin = outputMin;
        _outputMax = outputMax;
    }

    /// <summary>A curve that returns 1 for all inputs.</summary>
    public static BezierModifier One =>
        new("One")
        {
            _p1 = 1f,
            _p2 = 1f,
            _p3 = 1f,
        };

    /// <summary>A curve that returns 0 for all inputs.</summary>
    public static BezierModifier Zero =>
        new("Zero")
        {
            _p2 = 0f,
            _p3 = 0f,
            _p4 = 0f,
        };

    /// <summary>A curve that returns approximately the input itself, for inputs from 0 to 1.</summary>
    public static BezierModifier Linear => new("Linear");

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    internal PriceCurve Curve => new(_exponent, _p1, _p2, _p3, _p4, _inputMin, _inputMax, _outputMin, _outputMax, _modulo);

    public float Compute(float t) => Curve.Compute(t);

    /// <summary>Rounds the value to a multiple of the step. Halves are rounded to the even multiple.</summary>
    public float Round(float value) => Curve.Round(value);

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Exponent.Value] = JSONNode.Text(_exponent),
            [Keys.P1.Value] = JSONNode.Text(_p1),
            [Keys.P2.Value] = JSONNode.Text(_p2),
            [Keys.P3.Value] = JSONNode.Text(_p3),
            [Keys.P4.Value] = JSONNode.Text(_p4),
            [Keys.InputMin.Value] = JSONNode.Text(_inputMin),
            [Keys.InputMax.Value] = JSONNode.Text(_inputMax),
            [Keys.OutputMin.Value] = JSONNode.Text(_outputMin),
            [Keys.OutputMax.Value] = JSONNode.Text(_outputMax),
            [Keys.Modulo.Value] = JSONNode.Text(_modulo),
        };
}
