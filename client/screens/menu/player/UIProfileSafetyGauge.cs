using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.UI;

/// <summary>A dial for the safety rating, with a bad, a medium and a good zone.</summary>
public sealed class UIProfileSafetyGauge : UIProfileGauge
{
    private const float FullTurn = 360f;

    // In degrees, clockwise from the top.
    [Authored]
    internal float _minAngle = 15f;

    [Authored]
    internal float _maxAngle = 345f;

    /// <summary>Space between two zones as a fraction of a full turn.</summary>
    [Authored]
    internal float _spacingRatio = 0.02f;

    [Authored]
    internal Image _badZone = null!;

    [Authored]
    internal Image _mediumZone = null!;

    [Authored]
    internal Image _goodZone = null!;

    [Authored]
    internal Color _badColor = Color.Red;

    [Authored]
    internal Color _mediumColor = new(1f, 0.922f, 0.016f);

    [Authored]
    internal Color _goodColor = Color.Green;

    [Authored]
    internal Color _neutralColor = Color.Grey;

    [Authored]
    internal Image? _steeringWheelImage;

    [Authored]
    internal Sprite? _steeringWheelBadSprite;

    [Authored]
    internal Sprite? _steeringWheelNormalSprite;

    [Authored]
    internal Sprite? _steeringWheelGoodSprite;

    /// <summary>The dial's hand, which points to the rating.</summary>
    [Authored]
    internal Transform _pingHolder = null!;

    private bool _areSettingsFetched;
    private bool _initialized;
    private float _minDisplayValue;
    private float _maxDisplayValue;
    private float _badSafetyRatingLimit;
    private float _goodSafetyRatingLimit;

    private float Arc => _maxAngle - _minAngle;

    /// <param name="value">From 0 to 1.</param>
    public override void SetValue(float value)
    {
        if (!FetchSettings())
            return;
        DrawZones();
        bool isBad = value < _badSafetyRatingLimit;
        bool isGood = value >= _goodSafetyRatingLimit;
        if (_steeringWheelImage != null)
        {
            _steeringWheelImage.Sprite =
                isBad ? _steeringWheelBadSprite
                : isGood ? _steeringWheelGoodSprite
                : _steeringWheelNormalSprite;
        }
        _badZone.Color = _badColor;
        _mediumZone.Color = isBad ? _neutralColor : _mediumColor;
        _goodZone.Color = isGood ? _goodColor : _neutralColor;
        // Round down, so that a rating is never shown before it's reached.
        Write(MathF.Floor(Maths.Lerp(_minDisplayValue, _maxDisplayValue, GetFraction(value)) * 10f) / 10f);
        _pingHolder.LocalEulerAngles = ToClockwiseRotation(_minAngle + Arc * value);
    }

    protected override void OnEnable()
    {
        if (FetchSettings())
            DrawZones();
    }

    private void DrawZones()
    {
        if (_initialized)
            return;
        _initialized = true;
        SetZone(_badZone, 0f, _badSafetyRatingLimit, _spacingRatio);
        SetZone(_mediumZone, _badSafetyRatingLimit, _goodSafetyRatingLimit, _spacingRatio);
        SetZone(_goodZone, _goodSafetyRatingLimit, 1f, 0f);
    }

    private void SetZone(Image zone, float from, float to, float spacing)
    {
        zone.Transform.LocalEulerAngles = ToClockwiseRotation(_minAngle + from * Arc);
        zone.FillAmount = (to - from) * Arc / FullTurn - spacing;
        zone.Color = _neutralColor;
    }

    private bool FetchSettings()
    {
        if (_areSettingsFetched)
            return true;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
        {
            Logger.LogError(nameof(UIProfileSafetyGauge), $"Failed to retrieve {nameof(KivoGameSettingsCatalog)}");
            return false;
        }
        _minDisplayValue = settings.KivoPlayerProfileSettings.MinSafetyRatingDisplayValue;
        _maxDisplayValue = settings.KivoPlayerProfileSettings.MaxSafetyRatingDisplayValue;
        _badSafetyRatingLimit = settings.KivoDuelSettings.BadSafetyRatingThreshold;
        _goodSafetyRatingLimit = settings.KivoDuelSettings.GoodSafetyRatingThreshold;
        _areSettingsFetched = true;
        return true;
    }

    private static Vector3 ToClockwiseRotation(float degrees) => new(0f, 0f, -degrees);
}
