/*
 * Prepares the running game's surroundings for a single screen, then leaves the screen itself to a
 * subclass. Build runs static initialisers, then adds events, managers with catalogs and texts,
 * and a player, and only then creates Place and calls Show. Subclasses can therefore rely on all
 * of these in Show. The environment variables LOOK_NAME and LOOK_LANGUAGE change the player's name
 * and the language.
 */
using Database;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Servers;

namespace Zorvik.Visual;

/// <summary>A screen as it ships, with the game's texts and catalogs and an experienced player.</summary>
public abstract class GameScreen : UiScene
{
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 2.5f;

    protected UiRect Place { get; private set; } = null!;

    public sealed override void Build()
    {
        StaticConstructorAttribute.Initialize();
        AddEvents();
        AddManagers();

        AddPlayer();
        Place = UiKit.Root("Place");
        Place.SetParent(AddScreen().Transform, keepWorldPlace: false);
        Place.Fill();
        Show();
    }

    /// <summary>Shows the screen in the given element of another game screen that is already running.</summary>
    internal void ShowIn(UiRect place)
    {
        Place = place;
        Show();
    }

    /// <summary>
    /// Fills Place. It is called by Build or ShowIn, after Place is set.
    /// </summary>
    protected abstract void Show();

    /// <summary>
    /// An unset or empty variable gives the usual name.
    /// </summary>
    internal static string NameOf(string usual) => Environment.GetEnvironmentVariable("LOOK_NAME") is { Length: > 0 } name ? name : usual;

    /// <summary>Returns a player's data as the services send it.</summary>
    protected static JSONNode Describe(
        string nickname,
        int cups,
        float safety,
        int car,
        int number,
        int helmet,
        string country,
        int league = 5
    )
    {
        // Turning the new player into text and parsing it again gives a separate tree, which can
        // be changed freely. It has to contain the vehicle and ranking objects filled below.
        JSONNode player = JSONNode.Parse(Players.CreateNew().ToJsonString())!;
        player["UID"] = "1";
        player["nickname"] = NameOf(nickname);
        // Needs a nickname of at least three characters, otherwise the range throws. "Marta" gives
        // "MAR". It uses the argument, so LOOK_NAME doesn't affect it.
        player["shortName"] = nickname[..3].ToUpperInvariant();
        player["flagCountryCode"] = country;
        player["number"] = number;
        player["helmet"] = helmet;
        player["vip"] = false;
        player["vehicle"]!["modelDescUID"] = car;
        JSONNode ranking = player["ranking"]!;
        ranking["cupsPoints"] = cups;
        ranking["leagueTier"] = league;
        ranking["safetyRating"] = safety;
        return player;
    }

    /// <summary>Adds the managers with the game's catalogs and texts.</summary>
    internal static void AddManagers()
    {
        var managers = new SceneObject("Managers");
        StartData.AddManagers(managers);
        // The database manager exists only after the line above, and the language is chosen once
        // the catalogs are loaded.
        LoadCatalogs(managers.GetComponent<DatabaseManager>()!);
        // Not saved, so a run in another language leaves the stored choice alone.
        LanguageManager.Instance.ChangeLanguage(Environment.GetEnvironmentVariable("LOOK_LANGUAGE") ?? "eng", save: false);
    }

    /// <summary>Adds the local player.</summary>
    internal static void AddPlayer()
    {
        GameManager game = new SceneObject("Game", typeof(NicknameManager), typeof(PlayerImageManager)).AddComponent<GameManager>();
        // Remove the contexts that would start the game.
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        // Comes after the contexts are reduced, since the profile context is one of the two that
        // are kept.
        DressUp((KivoPlayerProfile)game.PlayerProfile!);
    }

    private static void LoadCatalogs(DatabaseManager manager)
    {
        byte[] file = File.ReadAllBytes(Path.Combine(Device.ReadOnlyFolder, "Configs", "Database", "Database.db"));
        // Sets the field directly from the file's bytes. A missing file throws here and stops the
        // screen.
        manager._database = Database.Database._Deserialize(file, manager.Catalogs)!;
    }

    private static void DressUp(KivoPlayerProfile player)
    {
        // The car and ranking read their values from this JSON, while the simple properties are
        // set directly. Number, helmet and country appear in both, so change them together.
        JSONNode json = Describe("Nightingale", 2380, 0.86f, 29031, 7, 25627, "GB");
        player.Nickname = NameOf("Nightingale");
        player.ShortName = "NGL";
        player.Number = 7;
        player.Helmet = 25627;
        player.FlagCountryCode = "GB";
        player.Car.SetFromJSON(json);
        player.Ranking.SetFromJSON(json);
    }
}
