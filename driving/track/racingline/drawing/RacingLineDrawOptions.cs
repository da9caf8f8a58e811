namespace Vehicle;

public enum RacingLineDrawMode
{
    Colored3d = 0,
    Colored2d = 1,
    SingleColor2d = 2,
    None = 3,
    Count = 4,
}

/// <summary>Appearance of the racing line on the road. Lengths are in metres, times in seconds.</summary>
public sealed class RacingLineDrawOptions : DataAsset
{
    [Authored]
    internal RacingLineDrawMode _mode = RacingLineDrawMode.Colored3d;

    [Authored]
    internal bool _enabled = true;

    [Authored]
    internal Material? _meshMaterial;

    [Authored]
    internal float _imageWidth = 1f;

    [Authored]
    internal float _imageLength = 1f;

    [Authored]
    internal float _imageInterval = 0.5f;

    [Authored]
    internal float _totalLength = 150f;

    [Authored]
    internal float _initialLengthOffset = 1f;

    [Authored]
    internal float _fadeBeginDist = 5f;

    [Authored]
    internal float _fadeEndDist = 20f;

    [Authored]
    internal float _meshHeightOffsetBegin = 0.15f;

    [Authored]
    internal float _meshHeightOffsetEnd = 0.4f;

    [Authored]
    internal float _turnMinLength = 20f;

    [Authored]
    internal float _turnMinAngleInDeg = 15f;

    [Authored]
    internal float _turnMaxCurvatureRadius = 150f;

    [Authored]
    internal float _turnMaxVelocityCoefficient = 0.65f;

    [Authored]
    internal float _turnCurvatureCoefficient = 10f;

    [Authored]
    internal float _reactionTimeToBrake = 0.1f;

    [Authored]
    internal Color _colorGood = Color.Green;

    [Authored]
    internal Color _colorInter = new(1f, 235f / 255f, 4f / 255f);

    [Authored]
    internal Color _colorWrong = Color.Red;

    [Authored]
    internal Color _singleColor = Color.Blue;

    [Authored]
    internal float _wrongColorTransitionDistance = 20f;

    [Authored]
    internal float _goodColorTransitionVelocity = 1.2f;

    [Authored]
    internal float _wrongColorTransitionVelocity = 0.4f;

    /// <summary>Converts the urgency of braking to a position between the three colours. Both are from 0 to 1.</summary>
    [Authored]
    internal AnimationCurve _colorCurve = new();

    [Authored]
    internal float _fadeDuration = 1.2f;

    [Authored]
    internal float _firstFadeInDelay = 6f;

    /// <summary>Rendering of the line. <see cref="RacingLineDrawMode.None"/> disables it.</summary>
    public RacingLineDrawMode Mode
    {
        get => _mode;
        set => _mode = value;
    }

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public Material? MeshMaterial
    {
        get => _meshMaterial.Alive;
        set => _meshMaterial = value;
    }

    // Size of the strips. Negative values are set to 0.
    public float ImageWidth
    {
        get => _imageWidth;
        set => _imageWidth = MathF.Max(0f, value);
    }

    public float ImageLength
    {
        get => _imageLength;
        set => _imageLength = MathF.Max(0f, value);
    }

    public float ImageInterval
    {
        get => _imageInterval;
        set => _imageInterval = MathF.Max(0f, value);
    }

    public float Period => _imageLength + _imageInterval;
    public int ImageCount => Period == 0f ? 0 : (int)MathF.Round(_totalLength / Period);

    /// <summary>Length of the line, and a limit for the search for turns.</summary>
    public float TotalLength
    {
        get => _totalLength;
        set => _totalLength = MathF.Max(0f, value);
    }

    public float InvTotalLength => _totalLength == 0f ? 0f : 1f / _totalLength;

    /// <summary>Distance behind the car at which the line begins.</summary>
    public float InitialLengthOffset
    {
        get => _initialLengthOffset;
        set => _initialLengthOffset = MathF.Max(0f, value);
    }

    // Strips are transparent up to the first distance, and opaque from the second one on.
    public float FadeBeginDist
    {
        get => _fadeBeginDist;
        set => _fadeBeginDist = MathF.Max(0f, value);
    }

    public float FadeEndDist
    {
        get => _fadeEndDist;
        set => _fadeEndDist = MathF.Max(0f, value);
    }

    // Height of the line above the road, at the first and at the last strip.
    public float MeshHeightOffsetBegin
    {
        get => _meshHeightOffsetBegin;
        set => _meshHeightOffsetBegin = value;
    }

    public float MeshHeightOffsetEnd
    {
        get => _meshHeightOffsetEnd;
        set => _meshHeightOffsetEnd = value;
    }

    // Limits for a turn.
    public float TurnMinLength
    {
        get => _turnMinLength;
        set => _turnMinLength = MathF.Max(0f, value);
    }

    public float TurnMinAngleInDeg
    {
        get => _turnMinAngleInDeg;
        set => _turnMinAngleInDeg = MathF.Max(0f, value);
    }

    public float TurnMaxCurvatureRadius
    {
        get => _turnMaxCurvatureRadius;
        set => _turnMaxCurvatureRadius = MathF.Max(0f, value);
    }

    /// <summary>Recommended fraction of the maximum speed in a turn.</summary>
    public float TurnMaxVelocityCoefficient
    {
        get => _turnMaxVelocityCoefficient;
        set => _turnMaxVelocityCoefficient = MathF.Max(0f, value);
    }

    /// <summary>Higher values lengthen the estimated braking distance before a turn. The estimate divides the turn's radius by this value.</summary>
    public float TurnCurvatureCoefficient
    {
        get => _turnCurvatureCoefficient;
        set => _turnCurvatureCoefficient = MathF.Max(0f, value);
    }

    public float ReactionTimeToBrake
    {
        get => _reactionTimeToBrake;
        set => _reactionTimeToBrake = MathF.Max(0f, value);
    }

    // ColorGood, ColorInter and ColorWrong stand for no braking, some braking and full braking.
    public Color ColorGood
    {
        get => _colorGood;
        set => _colorGood = value;
    }

    public Color ColorInter
    {
        get => _colorInter;
        set => _colorInter = value;
    }

    public Color ColorWrong
    {
        get => _colorWrong;
        set => _colorWrong = value;
    }

    public Color SingleColor
    {
        get => _singleColor;
        set => _singleColor = value;
    }

    public AnimationCurve ColorCurve
    {
        get => _colorCurve;
        set => _colorCurve = value;
    }

    /// <summary>Length of the colour transitions before the braking point and after the beginning of the turn.</summary>
    public float WrongColorTransitionDistance
    {
        get => _wrongColorTransitionDistance;
        set => _wrongColorTransitionDistance = MathF.Max(0f, value);
    }

    // Speed of the colour transitions per second: back to good, and towards wrong.
    public float GoodColorTransitionVelocity
    {
        get => _goodColorTransitionVelocity;
        set => _goodColorTransitionVelocity = MathF.Max(0f, value);
    }

    public float WrongColorTransitionVelocity
    {
        get => _wrongColorTransitionVelocity;
        set => _wrongColorTransitionVelocity = MathF.Max(0f, value);
    }

    public float FadeDuration
    {
        get => _fadeDuration;
        set => _fadeDuration = value;
    }

    public float FirstFadeInDelay
    {
        get => _firstFadeInDelay;
        set => _firstFadeInDelay = value;
    }
}
