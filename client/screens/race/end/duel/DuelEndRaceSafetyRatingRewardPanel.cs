using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Says how fairly the player has driven, and what that has earned.</summary>
public sealed class DuelEndRaceSafetyRatingRewardPanel : Component
{
    /// <summary>Event of the launcher beside the panel: the reveal goes on.</summary>
    private const int Revealed = 0;

    private const string BonusPrefix = "<voffset=-0.1em><size=40><sprite=0></size></voffset> +";

    [Authored] internal Label _safetyText = null!, _safetyValueText = null!;
    [Authored] internal Color _safetyGoodColor = Color.Green, _safetyMiddleColor = Color.Yellow, _safetyBadColor = Color.Red;
    [Authored] internal LocalizedString _goodSafetyString = new(), _middleSafetyString = new(), _badSafetyString = new();

    private float _safetyRatingValue, _safetyGoodThreshold = 0.6f, _safetyBadThreshold = 0.3f;
    private int _safetyBonusValue;

    /// <summary>From 0 to 1, or -1 for who didn't finish.</summary>
    public float SafetyRatingValue
    {
        get => _safetyRatingValue;
        set
        {
            _safetyRatingValue = value;
            (_safetyText.Color, LocalizedString text) = value >= _safetyGoodThreshold ? (_safetyGoodColor, _goodSafetyString)
                : value < _safetyBadThreshold ? (_safetyBadColor, _badSafetyString) : (_safetyMiddleColor, _middleSafetyString);
            _safetyText.Text = text.Text;
        }
    }

    /// <summary>Bonus in resource points; -1 as long as nobody knows.</summary>
    public int SafetyBonusValue
    {
        get => _safetyBonusValue;
        set
        {
            _safetyBonusValue = value;
            _safetyValueText.SceneObject.SetActive(value != 0);
            if (value != 0) _safetyValueText.Text = $"{BonusPrefix}{value}";
        }
    }

    public void InitPanel()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
        {
            Logger.LogError(nameof(DuelEndRaceSafetyRatingRewardPanel), "KivoGameSettingsCatalog not found.");
            return;
        }
        _safetyBadThreshold = settings.KivoDuelSettings.BadRaceSafenessThreshold;
        _safetyGoodThreshold = settings.KivoDuelSettings.GoodRaceSafenessThreshold;
        SceneObject.SetActive(false);
        if (_safetyValueText.GetComponent<CanvasGroup>() is { } group) group.Alpha = 0f;
        GetComponent<ClipPlayer>()?.Stop();
    }

    /// <summary>A race without a rating has nothing to show, but what follows comes all the same.</summary>
    public void Show(bool anim)
    {
        if (_safetyBonusValue >= 0 && _safetyRatingValue >= 0f) SceneObject.SetActive(true);
        if (anim) StartAnim();
    }

    public void Hide() => SceneObject.SetActive(false);

    public void StartAnim()
    {
        // A clip on a panel that is off never ends.
        if (_safetyBonusValue <= 0 || !SceneObject.ActiveInHierarchy || GetComponent<ClipPlayer>()?.Play() != true) SkipAnim();
    }

    public void SkipAnim() => GetComponent<EngineEventLauncher>()?.LaunchEvent(Revealed);
}
