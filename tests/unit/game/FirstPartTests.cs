using System.Text.Json.Nodes;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>Turns a blueprint into a part of the player's car, with a single input device.</summary>
public sealed class FirstPartTests : ShippedGameTest
{
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;
    private static ResearchSlotUI Place => ResearchManagerUI.Instance._slotUIs[0];

    [Theory]
    [InlineData("mouse")]
    public void BlueprintIsResearchedAndItsPartFittedToTheCar(string device)
    {
        SetDate(2026, 12, 10);
        Launch(termsAreAccepted: true);
        OneDevice hand = new(device);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.MainMenu);
        WinBlueprint();
        Restart(hand);
        StartResearch(hand);

        // The player comes back when the research is done.
        SetDate(Time.GetUtcNow().UtcDateTime + TimeSpan.FromHours(3));
        Kill();
        Restart(hand);
        RevealParts(hand);
        string index = FitPart(hand);

        OpenPage(hand, MainMenuPage.Single);
        hand.Choose("Race");
        Await(static () => Scenes.FindComponent<KivoSingleTransitionContent>() is not null, "the loading screen");
        StepFrames(2);
        Assert.Equal(index, Scenes.FindComponent<KivoSingleTransitionContent>()!._carIndex!.Text);
    }

    /// <summary>
    /// Gives the player a blueprint. In the tutorial league, parts would be ready immediately, so the player is put into a higher league.
    /// </summary>
    private void WinBlueprint() =>
        ChangePlayer(static player =>
        {
            player["ranking"]!["leagueTier"] = 8;
            player["ranking"]!["highestLeagueReached"] = 8;
            JsonObject slot = Blueprints.SlotsOf(player)[0];
            slot[Keys.RnD.Rarity.Value] = 0;
            slot[Keys.RnD.ResearchState.Value] = 1;
            slot[Keys.Ranking.LeagueTier.Value] = 8;
        });

    private void Restart(OneDevice hand)
    {
        Launch(termsAreAccepted: true);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
    }

    private static void StartResearch(OneDevice hand)
    {
        Assert.Equal(ResearchSlotState.Waiting, Place.State);
        hand.Choose(Place._button);
        StepFrames(30);
        hand.Choose(Place._researchPopup._root._defaultSelectable!.GetComponent<Selectable>()!);
        Await(
            static () => Place.State == ResearchSlotState.Researching && !GSManager.Instance.IsWaitingFor<GSResearchRequest>(),
            "the research"
        );
    }

    private static void RevealParts(OneDevice hand)
    {
        Await(static () => Place.State == ResearchSlotState.Finished, "the end of the research");
        hand.Choose(Place._button);
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the parts");
        hand.SkipReveal();
        StepFrames(60);
        Assert.NotEmpty(RnDHelpers.GetRnDProfile()!.GenerateOwnedPartsList());
    }

    /// <summary>Fits the first part to the car, and returns the car's new performance index.</summary>
    private static string FitPart(OneDevice hand)
    {
        OpenPage(hand, MainMenuPage.RnD);
        RnDMenu page = Menu.RndPanel!;
        string before = ReadIndex(page);
        hand.Choose("All parts");
        StepFrames(30);
        PerformancePartUI card = page.InventoryPanel.Sockets[0].PartUI!;
        AssertLargeCardKeepsSelection(card);
        PerformancePartSocketUI place = page.Deck.Sockets[0];
        if (hand.IsPointer)
            Drag(card, place);
        else
        {
            hand.Choose(card.GetComponent<Selectable>()!);
            hand.Choose(place._selectable!);
        }
        Assert.Same(card, place.PartUI);
        hand.GoBack();
        StepFrames(30);
        string after = ReadIndex(page);
        Assert.True(int.Parse(after) > int.Parse(before), $"{before}, then {after}");
        return after;

        static string ReadIndex(RnDMenu page) => page._stats._stats.OfType<StatCounter>().First()._statBaseText!.Text;
    }

    /// <summary>Checks that keys select nothing that the large card covers.</summary>
    private static void AssertLargeCardKeepsSelection(PerformancePartUI card)
    {
        RnDBigCardPanel large = RnDBigCardPanel.Instance;
        large.EnableBigCard(card);
        Selectable? above = large._upgradeButton.GetComponent<Selectable>()!.FindSelectableOnUp();
        Assert.True(above is null || above.Transform.IsChildOf(large._root.Transform));
        large.DisableBigCard();
    }

    private static void OpenPage(OneDevice hand, MainMenuPage page)
    {
        hand.Choose(MainMenuNavigator.Instance.GetButton(page)!.Button!);
        StepFrames(60);
        if (!hand.IsPointer)
            hand.Press();
    }

    private static void Drag(Component card, Component place)
    {
        const int steps = 20;
        Vector2 from = Middle(card);
        Vector2 to = Middle(place);
        InputDriver.MoveMouse(from);
        StepFrames(2);
        InputDriver.PressMouse(from);
        for (int i = 1; i <= steps; i++)
        {
            StepFrames(1);
            InputDriver.MoveMouse(Vector2.Lerp(from, to, i / (float)steps));
        }
        StepFrames(3);
        InputDriver.ReleaseMouse(to);
        StepFrames(30);

        static Vector2 Middle(Component target)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            ((UiRect)target.Transform).GetWorldCorners(corners);
            return (corners[0] + corners[2]) * 0.5f;
        }
    }
}
