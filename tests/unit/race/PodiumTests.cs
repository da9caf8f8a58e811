/*
 * Checks that the podium view reports when its cars are loaded, and that an event finds the podium
 * entry for its background. The first test launches the game and waits for the main menu, then
 * gives the view its places and the winners from `MakeWinner`. Loading takes several frames, so
 * the test counts the view's events instead of relying on the return of `DisplayRacers`. The
 * second test works on data assets it creates itself.
 */
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Tests.Race;

/// <summary>The winners are on the podium with their cars.</summary>
public sealed class PodiumTests : ShippedGameTest
{
    [Fact]
    public void PodiumRaisesItsEventWhenAllCarsAreLoaded()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var view = new SceneObject("podium").AddComponent<UIPodiumView>();
        var template = Resources.Load<SceneObject>(VehicleTemplates.Menu)!.GetComponent<Actor>()!;
        // Two places for three winners: the third winner has no place, and the view must still
        // report that it is done.
        for (int i = 0; i < 2; i++)
        {
            var place = new SceneObject($"place {i}").AddComponent<PodiumRacer>();
            place._actorParent = place.Transform;
            place._actorTemplate = template;
            view._podiumRacers.Add(place);
        }
        int loadedCount = 0;
        view._onRacersLoaded.AddListener(() => loadedCount++);

        List<EventWinner> winners = [MakeWinner(1), MakeWinner(2), MakeWinner(3)];
        view.DisplayRacers(null, winners, null);
        // The event must not come during the call, while the cars are still loading.
        Assert.Equal(0, loadedCount);
        Await(() => loadedCount > 0, "the cars");
        Assert.All(view._podiumRacers, static place => Assert.True(place.IsLoaded && place.GetComponentInChildren<Actor>() is not null));
        // The same winners once more: their cars are there already.
        view.DisplayRacers(null, winners, null);
        // No waiting here: with the cars already present, the event comes within the call.
        Assert.Equal(2, loadedCount);
        view.DisplayRacers(null, [], null);
        // An empty list also raises the event, and hides both places.
        Assert.Equal(3, loadedCount);
        Assert.All(view._podiumRacers, static place => Assert.False(place.SceneObject.ActiveSelf));
    }

    [Fact]
    public void PodiumMatchesTheBackgroundOfItsEvent()
    {
        var names = DataAsset.Create<ChampionshipDiapoNames>();
        names.Backgrounds = ["Night_City", "Elsewhere"];
        var podiums = DataAsset.Create<UIPodiumDatabase>();
        podiums._diapoNamesDataAsset = names;
        UIPodiumDatabaseEntry night = new() { _eventBackgroundTag = "Night_" };
        UIPodiumDatabaseEntry usual = new();
        podiums._entries = [night, usual];
        // Background 0 is "Night_City", which matches the tag "Night_". Background 1 is
        // "Elsewhere" and matches no tag, and 7 lies outside the two names, so both fall back to
        // the entry without a tag.
        Assert.Same(night, podiums.FindBestPodiumEntry(new Event { DiapoBackground = 0 }));
        Assert.Same(usual, podiums.FindBestPodiumEntry(new Event { DiapoBackground = 1 }));
        Assert.Same(usual, podiums.FindBestPodiumEntry(new Event { DiapoBackground = 7 }));
    }

    private EventWinner MakeWinner(int rank)
    {
        var json = new JSONClass();
        json[Keys.Rank.Value] = rank;
        json[Keys.PlayerNickname.Value] = $"Winner {rank}";
        json[Keys.LogAuthLogin.Value] = $"login{rank}";
        json[Keys.Image.Value] = false;
        json[Keys.FlagCountryCode.Value] = "fr";
        json[Keys.Points.Value] = 10;
        // The vehicle is JSON text inside the JSON, not a nested object.
        json[Keys.Vehicle.Value] = new VehicleProfileGeneratorSettings().GenerateProfile()!.ToJSONString(ignoreDirty: true);
        var winner = new EventWinner();
        // Unreadable data fails here, before it could look like a fault of the podium.
        Assert.True(winner.SetFromJSON(json));
        return winner;
    }
}
