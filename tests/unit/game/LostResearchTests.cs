using System.Text.Json.Nodes;
using Network;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Network;
using Zorvik.Servers;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>Research over a connection that fails at each step.</summary>
public sealed class LostResearchTests : ShippedGameTest
{
    private const int OpenPlaces = 5;
    private const int Unknown = 987_654;

    private static KivoPlayerProfile Player => KivoPlayerProfile.Current!;

    [Fact]
    public void ResearchStepsArePaidOnceDespiteLostMessages()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangePlayer(Give);
        string begin = "";
        string before = ReadAll();
        ChangePlayer(player => begin = player.ToJsonString());
        string[] ends = [.. ((string[])["nothing", "answers", "requests"]).Select(ResearchFromTheBeginning)];
        Assert.NotEqual(before, ends[0]);
        Assert.All(ends, end => Assert.Equal(ends[0], end));

        KeepUnknownPart();
        ClearErrors();

        string ResearchFromTheBeginning(string lost)
        {
            ChangePlayer(player =>
            {
                foreach ((string key, JsonNode? value) in JsonNode.Parse(begin)!.AsObject())
                    player[key] = value?.DeepClone();
            });
            Refresh();
            ResearchAll(lost);
            return ReadAll();
        }
    }

    /// <summary>
    /// Fits a part while the player has one that the catalog doesn't contain, and keeps it. A part in a slot that is locked by now returns to the
    /// inventory.
    /// </summary>
    private void KeepUnknownPart()
    {
        ChangePlayer(static player =>
        {
            var parts = new PlayerParts(player);
            parts.Add(Unknown);
            parts.Decks[0][OpenPlaces + 1] = parts.All[1].UID;
            parts.Save(OpenPlaces);
        });
        Refresh();
        int[] owned = ReadParts();
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.RnD);
        menu.RndPanel!.OpenNoFilterInventory();
        StepFrames(10);
        PerformancePartUIManager cards = PerformancePartUIManager.Instance;
        PerformancePartUI card = menu.RndPanel.InventoryPanel.Sockets[0].PartUI!;
        int fitted = card.Part!.UniqueID;
        cards.PressPart(card);
        cards.PlacePickedPart(menu.RndPanel.Deck.Sockets.First(static place => place is { IsLocked: false, PartUI: null }));
        StepFrames(5);
        menu.OpenPage(MainMenuPage.Duel);
        Await(static () => !GSManager.Instance.IsWaitingFor<GSResearchRequest>(), "the decks to be known");
        int[] deck = [];
        ChangePlayer(player => deck = new PlayerParts(player).Decks[0]);
        Assert.Equal((true, -1), (deck.Contains(fitted), deck[OpenPlaces + 1]));
        Assert.Equal(owned, ReadParts());
    }

    private void ResearchAll(string lost)
    {
        int part = Player.RndProfile.GenerateOwnedPartsList().Find(static each => each.PartCount > 5)!.UniqueID;
        Do("start", static onDone => RnDHelpers.StartResearch(Player, 1, (success, _) => onDone(success)));
        Do("hurry", static onDone => RnDHelpers.CompleteResearch(Player, 1, (success, _, _, _) => onDone(success)));
        Do("upgrade", onDone => RnDHelpers.UpgradePart(Player, part, (success, _, _) => onDone(success)));
        Do("recycle", onDone => RnDHelpers.RecyclePart(Player, part, (success, _, _) => onDone(success)));
        RnDProfile research = Player.RndProfile;
        PerformanceSlot place = research.Inventory.First(slot => slot.Part?.UniqueID == part);
        research.Deck[0].Part = place.Part;
        place.Part = null;
        Do("fit", static onDone => RnDHelpers.UpdateDeck(Player, (success, _) => onDone(success)));

        void Do(string step, Action<Action<bool>> ask)
        {
            bool? isDone = null;
            AreResponsesLost = lost == "answers";
            IsNetworkCut = lost == "requests";
            ask(success => isDone = success);
            for (int i = 0; i < 40; i++)
            {
                StepFrames(1);
                Thread.Sleep(1);
            }
            AreResponsesLost = false;
            IsNetworkCut = false;
            Await(() => isDone is not null, $"\"{step}\" without {lost}");
            Assert.True(isDone, $"\"{step}\" without {lost}");
        }
    }

    private static void Give(JsonObject player)
    {
        player["ranking"]!["leagueTier"] = 6;
        player["ranking"]!["highestLeagueReached"] = 6;
        player["wallet"]!["xp"] = 900;
        player["wallet"]!["resourcePoints"] = 5000;
        player["wallet"]!["kivoTickets"] = 50;
        int[] descriptions = [.. RnDHelpers.Catalog!.PerformancePartDescs.Keys.Take(4)];
        var parts = new PlayerParts(player);
        foreach (int part in descriptions[..3])
            parts.Add(part);
        parts.All[0].Count = 9;
        parts.Save(OpenPlaces);
        JsonObject slot = Blueprints.SlotsOf(player)[0];
        slot[Keys.RnD.Rarity.Value] = 0;
        slot[Keys.RnD.ResearchState.Value] = 1;
        slot[Keys.Ranking.LeagueTier.Value] = 6;
        slot[Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray(descriptions[1], descriptions[3]);
    }

    private static void Refresh()
    {
        bool isKnown = false;
        RequestHelper.Instance.PerformUpdatePlayerProfile(Player, _ => isKnown = true);
        Await(() => isKnown, "the player");
    }

    private string ReadAll()
    {
        string all = "";
        ChangePlayer(player => all = $"{player["wallet"]!.ToJsonString()} {player[Keys.Player.RnDProfile.Value]!.ToJsonString()}");
        return all;
    }

    private int[] ReadParts()
    {
        int[] all = [];
        ChangePlayer(player => all = [.. new PlayerParts(player).All.Select(static part => part.Description).Order()]);
        return all;
    }
}
