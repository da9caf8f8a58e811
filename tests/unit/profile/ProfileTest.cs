/*
 * Gives the profile tests a league catalog in a database and a player to start from. Describe
 * returns JSON that a test can alter, and Read turns it into a profile, failing the test when the
 * data is refused.
 */
using Database;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Profile;

/// <summary>A new player as the backend describes them, in a game with leagues.</summary>
public abstract class ProfileTest : GameTest
{
    protected const string Id = "ada";

    protected ProfileTest()
    {
        Leagues.SetConfiguration(new KivoLeagueConfiguration(1));
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(Leagues);
    }

    /// <summary>
    /// Set before any constructor body runs, so the constructor above can already use it.
    /// </summary>
    protected KivoLeagueCatalog Leagues { get; } = DataAsset.Create<KivoLeagueCatalog>();

    protected static JSONNode Describe()
    {
        // Goes through text, because the services build a JsonObject and the profile reads a
        // JSONNode.
        JSONNode player = JSONNode.Parse(Players.CreateNew().ToJsonString())!;
        player[Keys.UID.Value] = Id;
        player[Keys.Login.AuthLogin.Value] = "secret";
        player[Keys.Player.Nickname.Value] = "Ada";
        player[Keys.Player.CreationDate.Value] = 1_600_000_000_000L;
        player[Keys.Player.LastLoginDate.Value] = 1_600_000_000_000L;
        return player;
    }

    protected static KivoPlayerProfile Read(JSONNode json)
    {
        var player = new KivoPlayerProfile();
        Assert.True(player.SetFromJSON(json));
        return player;
    }
}
