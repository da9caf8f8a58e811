/*
 * Fills a player card with name, cups, performance value and a picture of the car. Both Initialize
 * overloads reduce their profile type to the same four values for Fill, or show default texts if
 * there is no profile. Fill ends in DisplayChassis, which looks up the car in the catalog and
 * starts a routine that loads its picture. The field for the current picture tells a running load
 * whether it is still wanted, and it is released when another load starts or the card is
 * destroyed.
 */
using System.Collections;
using System.Globalization;
using Vehicle;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>An older card that shows one player of a duel. Replaced by the card of the loading screens.</summary>
public sealed class MatchMakerPlayerPresentation : Component
{
    private const string _defaultPlayerName = "Player 1.";
    private const string _defaultCupValueText = "8888";
    private const string _defaultPerformanceValueText = "888";

    [Authored]
    internal Label _playerNameText = null!;

    [Authored]
    internal Label _cupValueText = null!;

    [Authored]
    internal Label? _performanceValueText;

    [Authored]
    internal Image? _flagImage;

    [Authored]
    internal Image _playerImage = null!;

    [Authored]
    internal Image? _playerImageBackground;

    private IAsyncRef? _picture;

    public void Initialize(KivoPlayerProfile? profile)
    {
        // The defaults only replace the three texts; the car picture stays as it was.
        if (profile is null)
            ShowDefaults();
        else
            Fill(profile.ShownNickname, KivoPlayerStats.PI, profile.Ranking.CupsPoints, profile.Car.ModelDescriptionUID);
    }

    public void Initialize(KivoPublicPlayerProfile? profile)
    {
        if (profile is null)
            ShowDefaults();
        else
            Fill(profile.Nickname, profile.PerformanceStats?.VehiclePI ?? 0, profile.Ranking.CupsPoints, profile.Car.ModelDescriptionUID);
    }

    public void DisplayChassis(int modelDescriptionUID)
    {
        // Each lookup needs the result of the one before. If one fails, an error is logged, no
        // load starts and the current picture stays.
        if (DatabaseManager.TryGetInstance is not { } database)
            LogError("No database manager found.");
        else if (database.GetCatalog<Catalog>() is not { } cars)
            LogError("No vehicles catalog found.");
        else if (cars.FindModelDescription(modelDescriptionUID)?.VehicleDescription is not { } car)
            LogError("Either mode description or description retrieved is null.");
        else
            RoutineManager.Start(LoadPicture(car.FrontViewSpriteBundlePath));
    }

    public void SetPerformanceText(string text)
    {
        if (_performanceValueText != null)
            _performanceValueText.Text = text;
    }

    /// <summary>Shows the player's name without formatting tags, which players could type into it.</summary>
    public void SetPlayerName(string name) => _playerNameText.Text = Label.WithoutTags(name);

    public void SetCupValueText(string text) => _cupValueText.Text = text;

    public void SetFlagImage(Sprite? sprite)
    {
        if (_flagImage != null)
            _flagImage.Sprite = sprite;
    }

    public void SetPlayerImage(Sprite? sprite) => _playerImage.Sprite = sprite;

    public void SetPlayerImageAlpha(float alpha)
    {
        _playerImage.Color = _playerImage.Color.WithAlpha(alpha);
        // The background isn't faded along with the player image: at an alpha of 0.3 it is fully
        // opaque, and only an alpha of exactly 0 hides it.
        if (_playerImageBackground != null)
            _playerImageBackground.Color = _playerImageBackground.Color.WithAlpha(alpha == 0f ? 0f : 1f);
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnDestroy()
    {
        _picture?.Unref();
        // Setting the field to null also makes a load that is still running stop at its
        // comparison, so it doesn't touch the destroyed card.
        _picture = null;
    }

    private void ShowDefaults()
    {
        SetPlayerName(_defaultPlayerName);
        SetCupValueText(_defaultCupValueText);
        SetPerformanceText(_defaultPerformanceValueText);
    }

    private void Fill(string name, int performance, int cups, int model)
    {
        SetPerformanceText(performance.ToString(CultureInfo.InvariantCulture));
        SetPlayerName(name);
        SetCupValueText(cups.ToString(CultureInfo.InvariantCulture));
        DisplayChassis(model);
    }

    /// <summary>Loads the image of a car. The image is ignored if the card shows another car by then.</summary>
    private IEnumerator LoadPicture(string path)
    {
        // Gives up the previous picture before the field is overwritten, as the reference to it
        // would otherwise be lost.
        _picture?.Unref();
        var picture = new IAsyncRef { FilePath = path };
        _picture = picture;
        yield return picture.LoadAsync();
        // The field may have changed during the wait. If car B was requested while car A was
        // loading, the routine for A ends here and only B is shown.
        if (picture != _picture)
            yield break;
        if (picture.Asset is Texture texture)
            SetPlayerImage(VehicleSnapshotHelpers.CreateSprite(texture));
        else
            LogError($"Car texture not found at {path}");
    }

    private static void LogError(string message) => Logger.LogError(nameof(MatchMakerPlayerPresentation), message);
}
