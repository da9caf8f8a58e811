namespace Zorvik.UI;

/// <summary>Displays a rating as points on an arc.</summary>
public sealed class MultiPointRepartition : UiBehaviour
{
    [Authored]
    internal int _maxPoints = 3;

    [Authored]
    internal Image? _pointImageTemplate;

    [Authored]
    internal Sprite? _emptySprite;

    [Authored]
    internal Sprite? _fullSprite;

    // In degrees; 0 is right, 90 is up.
    [Authored]
    internal float _repartitionStartingAngle;

    [Authored]
    internal float _repartitionSpacingAngle = 15f;

    [Authored]
    internal float _repartitionRadius = 100f;

    /// <summary>Whether the points are centred on the starting angle.</summary>
    [Authored]
    internal bool _repartitionCentered = true;

    [Authored]
    internal bool _repartitionFaceCenter;

    private readonly List<Image> _currentPointImages = [];
    private int _currentPoints;

    public int MaxPoints
    {
        get => _maxPoints;
        set
        {
            if (value != _maxPoints)
                SetRepartition(_currentPoints, value);
        }
    }

    /// <summary>Number of full points.</summary>
    public int CurrentPoints
    {
        get => _currentPoints;
        set
        {
            if (value != _currentPoints)
                SetRepartition(value, _maxPoints);
        }
    }

    public Image? PointImageTemplate
    {
        get => _pointImageTemplate;
        set => _pointImageTemplate = value;
    }

    public Sprite? EmptySprite
    {
        get => _emptySprite;
        set => _emptySprite = value;
    }

    public Sprite? FullSprite
    {
        get => _fullSprite;
        set => _fullSprite = value;
    }

    public float RepartitionStartingAngle
    {
        get => _repartitionStartingAngle;
        set => _repartitionStartingAngle = value;
    }

    public float RepartitionSpacingAngle
    {
        get => _repartitionSpacingAngle;
        set => _repartitionSpacingAngle = value;
    }

    public float RepartitionRadius
    {
        get => _repartitionRadius;
        set => _repartitionRadius = value;
    }

    public bool RepartitionCentered
    {
        get => _repartitionCentered;
        set => _repartitionCentered = value;
    }

    public bool RepartitionFaceCenter
    {
        get => _repartitionFaceCenter;
        set => _repartitionFaceCenter = value;
    }

    public Image? GetPointImage(int num) => num >= 0 && num < _currentPointImages.Count ? _currentPointImages[num] : null;

    public void SetRepartition(int fillCount, int maxCount)
    {
        if (maxCount != _maxPoints)
        {
            _maxPoints = Math.Max(maxCount, 0);
            Place();
        }
        fillCount = Math.Clamp(fillCount, 0, _maxPoints);
        while (_currentPoints > fillCount)
            _currentPointImages[--_currentPoints].Sprite = _emptySprite;
        while (_currentPoints < fillCount)
            _currentPointImages[_currentPoints++].Sprite = _fullSprite;
    }

    protected override void OnWake() => Place();

    private void Place()
    {
        PointProgress.Resize(_currentPointImages, _maxPoints, _pointImageTemplate, Transform, point => point.Sprite = _emptySprite);
        _currentPoints = Math.Min(_currentPoints, _currentPointImages.Count);
        float halfLength = _repartitionCentered ? Math.Max(0, _currentPointImages.Count - 1) * _repartitionSpacingAngle * 0.5f : 0f;
        float first = _repartitionStartingAngle - halfLength;
        for (int i = 0; i < _currentPointImages.Count; i++)
        {
            float angle = first + i * _repartitionSpacingAngle;
            (float up, float right) = MathF.SinCos(angle * Maths.ToRadians);
            Transform point = _currentPointImages[i].Transform;
            point.LocalPosition = new Vector3(right, up, 0f) * _repartitionRadius;
            point.LocalEulerAngles = new Vector3(0f, 0f, _repartitionFaceCenter ? angle : 0f);
        }
    }
}
