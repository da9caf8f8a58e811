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

    /// <summary>How urgently to brake, from 0 to 1, becomes a place between the three colours.</summary>
    [Authored] internal AnimationCurve _colorCurve = new();
    [Authored] internal float _fadeDuration = 1.2f, _firstFadeInDelay = 6f;

    /// <summary>How the line is drawn; none switches the guide off.</summary>
    public RacingLineDrawMode Mode { get => _mode; set => _mode = value; }
    public bool Enabled { get => _enabled; set => _enabled = value; }
    public Material? MeshMaterial { get => _meshMaterial == null ? null : _meshMaterial; set => _meshMaterial = value; }

    // The strips. No length is below zero.
    public float ImageWidth { get => _imageWidth; set => _imageWidth = MathF.Max(0f, value); }
    public float ImageLength { get => _imageLength; set => _imageLength = MathF.Max(0f, value); }
    public float ImageInterval { get => _imageInterval; set => _imageInterval = MathF.Max(0f, value); }
    public float Period => _imageLength + _imageInterval;
    public int ImageCount => Period == 0f ? 0 : (int)MathF.Round(_totalLength / Period);

    /// <summary>How far ahead the line reaches, and turns are looked for.</summary>
    public float TotalLength { get => _totalLength; set => _totalLength = MathF.Max(0f, value); }
    public float InvTotalLength => _totalLength == 0f ? 0f : 1f / _totalLength;

    /// <summary>How far behind the car the line begins.</summary>
    public float InitialLengthOffset { get => _initialLengthOffset; set => _initialLengthOffset = MathF.Max(0f, value); }

    // Strips are nothing up to the first distance, and all there from the second on.
    public float FadeBeginDist { get => _fadeBeginDist; set => _fadeBeginDist = MathF.Max(0f, value); }
    public float FadeEndDist { get => _fadeEndDist; set => _fadeEndDist = MathF.Max(0f, value); }

    // How high above the road the line lies, at the first strip and at the last.
    public float MeshHeightOffsetBegin { get => _meshHeightOffsetBegin; set => _meshHeightOffsetBegin = value; }
    public float MeshHeightOffsetEnd { get => _meshHeightOffsetEnd; set => _meshHeightOffsetEnd = value; }

    // What counts as a turn.
    public float TurnMinLength { get => _turnMinLength; set => _turnMinLength = MathF.Max(0f, value); }
    public float TurnMinAngleInDeg { get => _turnMinAngleInDeg; set => _turnMinAngleInDeg = MathF.Max(0f, value); }
    public float TurnMaxCurvatureRadius { get => _turnMaxCurvatureRadius; set => _turnMaxCurvatureRadius = MathF.Max(0f, value); }

    /// <summary>The share of the fastest speed in a turn that one should have there.</summary>
    public float TurnMaxVelocityCoefficient { get => _turnMaxVelocityCoefficient; set => _turnMaxVelocityCoefficient = MathF.Max(0f, value); }

    /// <summary>Divides the turn's radius for the way that braking takes.</summary>
    public float TurnCurvatureCoefficient { get => _turnCurvatureCoefficient; set => _turnCurvatureCoefficient = MathF.Max(0f, value); }
    public float ReactionTimeToBrake { get => _reactionTimeToBrake; set => _reactionTimeToBrake = MathF.Max(0f, value); }

    // No need to brake, some, and all.
    public Color ColorGood { get => _colorGood; set => _colorGood = value; }
    public Color ColorInter { get => _colorInter; set => _colorInter = value; }
    public Color ColorWrong { get => _colorWrong; set => _colorWrong = value; }
    public Color SingleColor { get => _singleColor; set => _singleColor = value; }
    public AnimationCurve ColorCurve { get => _colorCurve; set => _colorCurve = value; }

    /// <summary>How long the change of colour is, in metres, before the place to brake and behind the beginning of the turn.</summary>
    public float WrongColorTransitionDistance { get => _wrongColorTransitionDistance; set => _wrongColorTransitionDistance = MathF.Max(0f, value); }

    // How much of the way between the colours a strip goes in a second: back, and towards red.
    public float GoodColorTransitionVelocity { get => _goodColorTransitionVelocity; set => _goodColorTransitionVelocity = MathF.Max(0f, value); }
    public float WrongColorTransitionVelocity { get => _wrongColorTransitionVelocity; set => _wrongColorTransitionVelocity = MathF.Max(0f, value); }
    public float FadeDuration { get => _fadeDuration; set => _fadeDuration = value; }
    public float FirstFadeInDelay { get => _firstFadeInDelay; set => _firstFadeInDelay = value; }
}
