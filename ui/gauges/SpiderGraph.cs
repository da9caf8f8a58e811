using System.Collections;

namespace Zorvik.UI;

/// <summary>Displays several values from 0 to 1 on axes around a centre. The first axis points up, the others follow anticlockwise.</summary>
public sealed class SpiderGraph : Graphic
{
    [Authored]
    internal UILineRenderer? _lineRenderer;

    /// <summary>One per axis.</summary>
    [Authored]
    internal List<Transform> _dotList = [];

    // Distances of the values 0 and 1 from the centre.
    [Authored]
    internal float _minRadius = 10f;

    [Authored]
    internal float _maxRadius = 160f;

    [Authored]
    internal bool _smoothTransition = true;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _transitionDuration = 1f;

    /// <summary>Whether to use a logarithmic scale, on which small values are easier to distinguish.</summary>
    [Authored]
    internal bool _useLogarithmicScale = true;

    [Authored]
    internal float _logarithmicScaleMaxValue = 30f;

    [Authored]
    internal int _itemNumber = 5;

    private float _logarithmicScaleFactor;
    private List<Vector2>? _positions;
    private float[] _startValues = [];
    private float[] _targetValues = [];
    private float[] _currentValues = [];
    private Routine? _playAnimationRoutine;

    public void Initialize(int itemNumber)
    {
        if (itemNumber < 1)
        {
            Logger.LogError(nameof(SpiderGraph), "Can not initialize spidergraph with 0 parameters");
            return;
        }
        StopRoutine(_playAnimationRoutine);
        _itemNumber = itemNumber;
        _logarithmicScaleFactor = 1f / MathF.Log(_logarithmicScaleMaxValue + 1f);
        _startValues = new float[itemNumber];
        _targetValues = new float[itemNumber];
        _currentValues = new float[itemNumber];
        _positions = new List<Vector2>(itemNumber);
        if (_lineRenderer != null)
            _lineRenderer.Initialize(itemNumber);
        UpdatePositions(1f);
    }

    /// <summary>Sets the displayed values, in the order of the axes.</summary>
    /// <param name="duration">Seconds for the transition from the displayed values.</param>
    public void SetPositions(List<float> targetValues, bool instant, float duration)
    {
        CancelAnimation();
        for (int i = 0; i < _targetValues.Length; i++)
            _targetValues[i] = i < targetValues.Count ? targetValues[i] : 0f;
        _transitionDuration = duration;
        if (IsActiveAndEnabled && duration > 0f && _smoothTransition && !instant)
            _playAnimationRoutine = StartRoutine(PlayAnimation());
        else
            UpdatePositions(1f);
    }

    public void CancelAnimation()
    {
        StopRoutine(_playAnimationRoutine);
        _playAnimationRoutine = null;
        _currentValues.CopyTo(_startValues, 0);
    }

    protected override void FillMesh(UiMesh mesh)
    {
        if (_positions is null)
            return;
        foreach (Vector2 point in _positions)
            mesh.AddVertex(new UiVertex((Vector3)point, default, Color, UiFill.Plain));
        int middle = mesh.AddVertex(new UiVertex(Vector3.Zero, default, Color, UiFill.Plain));
        for (int i = 0; i < middle; i++)
            mesh.AddTriangle(middle, (i + 1) % middle, i);
    }

    private IEnumerator PlayAnimation()
    {
        float time = 0f;
        while (time < _transitionDuration)
        {
            time += Clock.UnscaledFrameTime;
            UpdatePositions(MathF.Min(1f, time / _transitionDuration));
            yield return null;
        }
    }

    private void UpdatePositions(float ratio)
    {
        if (_positions is null)
        {
            Logger.Log(nameof(SpiderGraph), "No positions to update in spider-graph");
            return;
        }
        _positions.Clear();
        for (int i = 0; i < _itemNumber; i++)
        {
            float value = NumberOr0(Maths.Lerp(_startValues[i], _targetValues[i], ratio));
            _currentValues[i] = value;
            if (_useLogarithmicScale)
                value = NumberOr0(MathF.Log(value * _logarithmicScaleMaxValue + 1f) * _logarithmicScaleFactor);
            (float y, float x) = MathF.SinCos(MathF.PI * 0.5f + i * MathF.Tau / _itemNumber);
            Vector2 point = new Vector2(x, y) * (_minRadius + value * (_maxRadius - _minRadius));
            _positions.Add(point);
            if (i < _dotList.Count)
                _dotList[i].LocalPosition = (Vector3)point;
        }
        if (_lineRenderer != null)
            _lineRenderer.SetPoints(_positions);
        MarkVerticesDirty();
    }

    private static float NumberOr0(float value) => float.IsNaN(value) ? 0f : value;
}
