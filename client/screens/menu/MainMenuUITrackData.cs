using System.Globalization;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows information about a track and the player's records on it.</summary>
public sealed class MainMenuUITrackData : Component
{
    private const float MetersPerKilometer = 1000f;
    private const float MetersPerMile = 1609.344f;

    /// <summary>Text ids in the order of the track types.</summary>
    private static readonly string[] TRACK_TYPE_LOCALIZATION_KEYS =
    [
        "COMMON_TRACK_TYPE_BALANCED",
        "COMMON_TRACK_TYPE_SPEED",
        "COMMON_TRACK_TYPE_DOWNFORCE",
    ];

    private static readonly CultureInfo _english = CultureInfo.GetCultureInfo("en-US");

    [Authored]
    internal SceneObject _panelRootObject = null!;

    [Authored]
    internal Label _trackNameText = null!;

    [Authored]
    internal Label _trackLocationText = null!;

    [Authored]
    internal Label _trackLengthText = null!;

    [Authored]
    internal Label _trackNumberOfTurns = null!;

    [Authored]
    internal Label? _trackLapRecord;

    [Authored]
    internal Label? _personalBestTopSpeed;

    [Authored]
    internal LocalizedRichText? _trackTypeText;

    [Authored]
    internal Image _trackFlagImage = null!;

    [Authored]
    internal Image _trackShapeImage = null!;

    /// <summary>Whether to show the track's name instead of its location.</summary>
    [Authored]
    internal bool _countryInsteadOfCity;

    private KivoTrack? _track;

    /// <summary>Returns the text id of the track's name.</summary>
    public static string GetNameKey(string track) => $"COMMON_{track.Replace(' ', '_').ToUpper(_english)}_TRACK_NAME";

    public void Initialize(KivoTrack? track)
    {
        if (track is null)
            return;
        _track = track;
        SetTrackName(track.Name);
        SetTrackLocation(_countryInsteadOfCity ? track.Name : track.LocationKey?.Text ?? "");
        SetTrackLength(track.LengthMeters);
        SetTrackNumberOfTurns(track.TurnsCount);
        PersonalBest.Show(track.UniqueID, _trackLapRecord, _personalBestTopSpeed);
        UIHelpers.LoadImage(track.ShapeSpritePath, _trackShapeImage, null, typeof(MainMenuUITrackData));
        UIHelpers.LoadImage(track.FlagSpritePath, _trackFlagImage, null, typeof(MainMenuUITrackData));
        SetTrackType(track.TrackType);
    }

    public void SetTrackName(string name) => _trackNameText.Text = LocalizationTools.GetText(GetNameKey(name));

    public void SetTrackLocation(string text) => _trackLocationText.Text = text.ToUpper(_english);

    public void SetTrackLength(float lengthMeters) =>
        _trackLengthText.Text =
            GameTerms.PlayerSpeedUnit == SpeedUnit.MPH
                ? string.Create(_english, $"{lengthMeters / MetersPerMile:0.00} mi")
                : string.Create(_english, $"{lengthMeters / MetersPerKilometer:0.00} km");

    public void SetTrackNumberOfTurns(int count) => _trackNumberOfTurns.Text = count.ToString(_english);

    public void SetTrackType(KivoTrackType trackType)
    {
        if (_trackTypeText != null)
            _trackTypeText.SetUniqueId(TRACK_TYPE_LOCALIZATION_KEYS[(int)trackType]);
    }

    public void Show() => _panelRootObject.SetActive(true);

    public void Hide() => _panelRootObject.SetActive(false);

    protected override void OnEnable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        // The language and units may have changed.
        Initialize(_track);
    }

    protected override void OnDisable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
    }

    private void OnLanguageChanged(string languageCode) => Initialize(_track);
}
