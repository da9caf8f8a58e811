using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>A driver's card: name, number, flag, helmet, cups and safety rating, in the colour of the team.</summary>
public sealed class LoadingScreenPlayerPresentation : Component
{
    private const string _defaultPlayerName = "Player 1.";
    private const string _defaultCupValueText = "8888";

    [Authored]
    internal Label? _playerNameText;

    [Authored]
    internal Label? _shortNameText;

    [Authored]
    internal VIPTextMaterialChanger? _shortNameTextVIPMatChanger;

    [Authored]
    internal Label? _racingNumberText;

    [Authored]
    internal VIPTextMaterialChanger? _racingNumberTextVIPMatChanger;

    [Authored]
    internal Label? _cupValueText;

    [Authored]
    internal UIJauge? _safetyJauge;

    [Authored]
    internal Label? _safetyValueText;

    [Authored]
    internal Image? _safetyBG;

    [Authored]
    internal Image? _safetyIconImage;

    [Authored]
    internal Color _safetyGoodColor = Color.Green;

    [Authored]
    internal Color _safetyMiddleColor = new(1f, 235f / 255f, 4f / 255f);

    [Authored]
    internal Color _safetyBadColor = Color.Red;

    [Authored]
    internal Color _safetyDarkTextColor = Color.Black;

    [Authored]
    internal VIPImageMaterialChanger? _separatorColor;

    [Authored]
    internal Image? _helmetImage;

    [Authored]
    internal Image? _flagImage;

    [Authored]
    internal GamertagUI? _gamertagUI;

    private KivoDataCatalog? _dataCatalog;
    private KivoGameSettingsDescription? _gameSettingsDescription;

    private KivoGameSettingsDescription? Settings =>
        _gameSettingsDescription ??= DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()?.Description;

    private KivoDataCatalog? Series => _dataCatalog ??= DatabaseManager.Instance.GetCatalog<KivoDataCatalog>();

    /// <summary>Shows the local player, who may not have chosen a name yet.</summary>
    public void Initialize(KivoPlayerProfile? profile)
    {
        if (profile is null)
        {
            ShowDefaults();
            return;
        }
        Fill(
            profile.ShownNickname,
            profile.Ranking,
            profile.ShownShortName,
            profile.Number,
            profile.ShownFlagCountryCode,
            profile.Helmet,
            profile.Car
        );
        profile.CheckGamerTagBannerUIDIntegrity();
        profile.CheckGamerTagBadgeUIDIntegrity();
        SetGamertag(profile.GamerTagBannerUID, profile.GamerTagBadgeUID);
    }

    /// <summary>Shows another player.</summary>
    public void Initialize(KivoPublicPlayerProfile? profile)
    {
        if (profile is null)
        {
            ShowDefaults();
            return;
        }
        if (_shortNameTextVIPMatChanger != null)
            _shortNameTextVIPMatChanger.ForcePlayerProfile(profile);
        if (_racingNumberTextVIPMatChanger != null)
            _racingNumberTextVIPMatChanger.ForcePlayerProfile(profile);
        if (_separatorColor != null)
            _separatorColor.ForcePlayerProfile(profile);
        Fill(profile.Nickname, profile.Ranking, profile.ShortName, profile.Number, profile.FlagCountryCode, profile.HelmetUID, profile.Car);
        profile.CheckGamerTagBannerUIDIntegrity();
        profile.CheckGamerTagBadgeUIDIntegrity();
        SetGamertag(profile.GamerTagBannerUID, profile.GamerTagBadgeUID);
    }

    /// <summary>Shows the player's name without formatting tags, because players choose their names themselves.</summary>
    public void SetPlayerName(string name) => Write(_playerNameText, Label.WithoutTags(name));

    public void SetCupValueText(string text) => Write(_cupValueText, text);

    public void SetShortName(string name) => Write(_shortNameText, Label.WithoutTags(name));

    public void SetRacingNumber(int number) => Write(_racingNumberText, number.ToString(CultureInfo.InvariantCulture));

    /// <param name="value">From 0 to 1.</param>
    public void SetSafety(float value)
    {
        if (Settings is not { } settings)
            return;
        float lowest = settings.KivoPlayerProfileSettings.MinSafetyRatingDisplayValue;
        float highest = settings.KivoPlayerProfileSettings.MaxSafetyRatingDisplayValue;
        bool isBad = value < settings.KivoDuelSettings.BadSafetyRatingThreshold;
        Color color =
            isBad ? _safetyBadColor
            : value < settings.KivoDuelSettings.GoodSafetyRatingThreshold ? _safetyMiddleColor
            : _safetyGoodColor;
        if (_safetyJauge != null)
        {
            _safetyJauge.SetValue(value);
            _safetyJauge.SetTextColor(color);
        }
        else
        {
            if (_safetyBG != null)
                _safetyBG.Color = color;
            // Round down, so that a rating is never shown before it's reached.
            float rating = MathF.Floor((lowest + (highest - lowest) * value) * 10f) / 10f;
            Write(_safetyValueText, rating.ToString("0.0", CultureInfo.InvariantCulture));
        }
        Color textColor = isBad ? Color.White : _safetyDarkTextColor;
        if (_safetyValueText != null)
            _safetyValueText.Color = textColor;
        if (_safetyIconImage != null)
            _safetyIconImage.Color = textColor;
    }

    public void SetFlagImage(string countryCode)
    {
        if (_flagImage == null)
            return;
        if (countryCode.Length == 0)
            countryCode = Settings?.KivoPlayerProfileSettings.DefaultFlagCountryCode ?? "";
        if (DatabaseManager.Instance.FlagDatabase?.GetFlagIconPath(countryCode) is { } path)
            UIHelpers.LoadImage(path, _flagImage, null, typeof(LoadingScreenPlayerPresentation));
    }

    public void SetHelmetImage(int helmetUID)
    {
        if (_helmetImage == null)
            return;
        if (Series?.GetKivoHelmet(helmetUID)?.SpritePath is { Length: > 0 } path)
            UIHelpers.LoadImage(path, _helmetImage, null, typeof(LoadingScreenPlayerPresentation));
        else
        {
            Logger.LogWarning(
                nameof(LoadingScreenPlayerPresentation),
                "Helmet ID not found in catalog or its sprite path was null or empty."
            );
        }
    }

    /// <summary>Sets the colour of the team that races the car.</summary>
    public void SetTeamNameColor(int modelDescriptionUID)
    {
        if (Series?.GetTeamByModelDescUID(modelDescriptionUID, KivoPlayerInfoManager.GetSeasonYear()) is { } team)
            SetTeamNameColor(team.MainColor);
    }

    public void SetTeamNameColor(Color teamColor)
    {
        if (_separatorColor != null)
            _separatorColor.SetColor(teamColor);
        if (_shortNameTextVIPMatChanger != null)
            _shortNameTextVIPMatChanger.SetColor(teamColor);
        if (_racingNumberTextVIPMatChanger != null)
            _racingNumberTextVIPMatChanger.SetColor(teamColor);
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    private void ShowDefaults()
    {
        SetPlayerName(_defaultPlayerName);
        SetCupValueText(_defaultCupValueText);
    }

    private void Fill(
        string name,
        KivoPlayerRanking ranking,
        string shortName,
        int number,
        string countryCode,
        int helmetUID,
        KivoPlayerCar car
    )
    {
        SetPlayerName(name);
        SetCupValueText(ranking.CupsPoints.ToString(CultureInfo.InvariantCulture));
        SetSafety(ranking.SafetyRating);
        SetShortName(shortName);
        SetRacingNumber(number);
        SetFlagImage(countryCode);
        SetHelmetImage(helmetUID);
        SetTeamNameColor(car.ModelDescriptionUID);
    }

    private void SetGamertag(int bannerUID, int badgeUID)
    {
        if (_gamertagUI == null)
            return;
        _gamertagUI.LoadBannerFromUID(bannerUID);
        _gamertagUI.LoadBadgeFromUID(badgeUID);
    }

    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
