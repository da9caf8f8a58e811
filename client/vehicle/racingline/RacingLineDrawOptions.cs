namespace Vehicle;

public enum RacingLineDrawMode
{
    Colored3d = 0,
    Colored2d = 1,
    SingleColor2d = 2,
    None = 3,
    Count = 4,
}

/// <summary>How the racing line is drawn on the road. Lengths are in metres, times in seconds.</summary>
public sealed class RacingLineDrawOptions : DataAsset
{
    [Authored] internal RacingLineDrawMode _mode = RacingLineDrawMode.Colored3d;
    [Authored] internal bool _enabled = true;
    [Authored(Optional = true)] internal Material? _meshMaterial;
    [Authored] internal float _imageWidth = 1f, _imageLength = 1f, _imageInterval = 0.5f, _totalLength = 150f;
    [Authored] internal float _initialLengthOffset = 1f, _fadeBeginDist = 5f, _fadeEndDist = 20f;
    [Authored] internal float _meshHeightOffsetBegin = 0.15f, _meshHeightOffsetEnd = 0.4f;
    [Authored] internal float _turnMinLength = 20f, _turnMinAngleInDeg = 15f, _turnMaxCurvatureRadius = 150f;
    [Authored] internal float _turnMaxVelocityCoefficient = 0.65f, _turnCurvatureCoefficient = 10f, _reactionTimeToBrake = 0.1f;
    [Authored] internal Color _colorGood = Color.Green, _colorInter = new(1f, 235f / 255f, 4f / 255f), _colorWrong = Color.Red, _singleColor = Color.Blue;
    [Authored] internal float _wrongColorTransitionDistance = 20f, _goodColorTransitionVelocity = 1.2f, _wrongColorTransitionVelocity = 0.4f;

    /// <summary>From how urgently to brake, 0 to 1, to the place between the three colours.</summary>
    [Authored] internal AnimationCurve _colorCurve = new();
    [Authored] internal float _fadeDuration = 1.2f, _firstFadeInDelay = 6f;

    /// <summary>None switches the guide off.</summary>
    public RacingLineDrawMode Mode { get => _mode; set => _mode = value; }
    public bool Enabled { get => _enabled; set => _enabled = value; }
    public Material? MeshMaterial => _meshMaterial == null ? null : _meshMaterial;
    public float ImageWidth => _imageWidth;
    public float ImageLength => _imageLength;
    public float ImageInterval => _imageInterval;

    /// <summary>How far ahead the line reaches, and turns are looked for.</summary>
    public float TotalLength => _totalLength;
    public float Period => _imageLength + _imageInterval;
    public int ImageCount => Period == 0f ? 0 : (int)MathF.Round(_totalLength / Period);
    public float FadeDuration => _fadeDuration;
    public float FirstFadeInDelay => _firstFadeInDelay;
}
