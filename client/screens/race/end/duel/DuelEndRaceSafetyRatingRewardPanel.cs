using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the player's safety rating and the bonus for it.</summary>
public sealed class DuelEndRaceSafetyRatingRewardPanel : Component
{
    /// <summary>Index of the <see cref="EngineEventLauncher"/> event that starts the next step of the results.</summary>
    private const int Revealed = 0;

    private const string BonusPrefix = "<voffset=-0.1em><size=40><sprite=0></size></voffset> +";

    [Authored]
    internal Label _safetyText = null!;

    [Authored]
    internal Label _safetyValueText = null!;

    [Authored]
    internal Color _safetyGoodColor = Color.Green;

    [Authored]
    internal Color _safetyMiddleColor = Color.Yellow;

    [Authored]
    internal Color _safetyBadColor = Color.Red;

    [Authored]
    internal LocalizedString _goodSafetyString = new();

    [Authored]
    internal LocalizedString _middleSafetyString = new();

    [Authored]
    internal LocalizedString _badSafetyString = new();

    private float _safetyRatingValue;
    private float _safetyGoodThreshold = 0.6f;
    private float _safetyBadThreshold = 0.3f;
    private int _safetyBonusValue;

    /// <summary>The player's safety rating, from 0 to 1, or -1 if there is none.</summary>
    public float SafetyRatingValue
    {
        get => _safetyRatingValue;
        set
        {
            _safetyRatingValue = value;
            (Color color, LocalizedString text) =
                value >= _safetyGoodThreshold ? (_safetyGoodColor, _goodSafetyString)
                : value < _safetyBadThreshold ? (_safetyBadColor, _badSafetyString)
                : (_safetyMiddleColor, _middleSafetyString);
            _safetyText.Color = color;
            _safetyText.Text = text.Text;
        }
    }

    /// <summary>Bonus in resource points, or -1 if it isn't known yet.</summary>
    public int SafetyBonusValue
    {
        get => _safetyBonusValue;
        set
        {
            _safetyBonusValue = value;
            _safetyValueText.SceneObject.SetActive(value != 0);
            if (value != 0)
                _safetyValueText.Text = $"{BonusPrefix}{value}";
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
        if (_safetyValueText.GetComponent<CanvasGroup>() is { } group)
            group.Alpha = 0f;
        GetComponent<ClipPlayer>()?.Stop();
    }

    /// <summary>Shows the panel if the rating and the bonus are known.</summary>
    /// <param name="anim">Whether to play the animation and then start the next step of the results.</param>
    public void Show(bool anim)
    {
        if (_safetyBonusValue >= 0 && _safetyRatingValue >= 0f)
            SceneObject.SetActive(true);
        if (anim)
            StartAnim();
    }

    public void Hide() => SceneObject.SetActive(false);

    public void StartAnim()
    {
        // A clip on an inactive panel would never end.
        if (_safetyBonusValue <= 0 || !SceneObject.ActiveInHierarchy || GetComponent<ClipPlayer>()?.Play() != true)
            SkipAnim();
    }

    public void SkipAnim() => GetComponent<EngineEventLauncher>()?.LaunchEvent(Revealed);
}
