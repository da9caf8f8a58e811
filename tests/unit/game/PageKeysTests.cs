using Zorvik.Common;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Single.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Game;

/// <summary>Tests the pages of the menu with only the keyboard.</summary>
public sealed class PageKeysTests : ShoppingTest
{
    private readonly OneDevice _hand = new("keys");

    private static Selectable Selected => OneDevice.Selected!;

    [Fact]
    public void KeysSelectTheMostUsefulControlOfAPage()
    {
        OpenShop(tickets: 500, points: 5000, day: new(2026, 12, 16));
        Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0].OnBuyButtonClicked();
        EndReveal();
        // A new part changes the order of the list. The first card must be selected nevertheless.
        var research = (RnDMenu)Open(MainMenuPage.RnD);
        _hand.Choose("All parts");
        StepFrames(60);
        Assert.Same(research.InventoryPanel.Sockets[0].PartUI!.SceneObject, Selected.SceneObject);
        Assert.Equal(0f, research.InventoryPanel._scrollRect.NormalizedPosition.X, 0.001f);
        // Repeated presses don't recycle the part.
        PerformancePart part = research.InventoryPanel.Sockets[0].PartUI!.Part!;
        JSONNode oneCopy = part.SaveToJSON(null);
        oneCopy["_partCount"] = JSONNode.Text(1);
        part.LoadFromJSON(oneCopy, null);
        Assert.Equal((false, true), (part.IsUpgradable(), part.IsRecyclable()));
        for (int i = 0; i < 3; i++)
            _hand.Press();
        Assert.True(RnDBigCardPanel.Instance.IsBigCardEnabled);
        Assert.False(RnDRecycleMenu.Instance._root.IsOpen);
        _hand.GoBack();
        _hand.GoBack();

        Open(MainMenuPage.Custo);
        GoToTab(MainMenuPage.Custo);
        _hand.Step(MoveDirection.Up);
        Assert.IsType<GarageCarItem>(Selected);

        var missions = (MissionsMenuPanel)Open(MainMenuPage.Challenges);
        Button[] rewards = [.. missions._missionItems.Take(3).Select(static card => card!._collectRewardsButton)];
        GoToTab(MainMenuPage.Challenges);
        rewards[0].Interactable = true;
        rewards[2].Interactable = true;
        _hand.Step(MoveDirection.Up);
        Assert.Same(rewards[0], Selected);
        _hand.Step(MoveDirection.Right);
        Assert.Same(rewards[2], Selected);
        rewards[2].Interactable = false;
        StepFrames(2);
        Assert.Same(rewards[0], Selected);

        Open(MainMenuPage.Duel);
        _hand.Choose("Holiday calendar");
        StepFrames(60);
        ChristmasCalendarSlots[] doors = Scenes.FindComponent<ChristmasCalendar>()!._calendarSlotArray;
        _hand.Choose(doors[2]._button);
        Await(static () => Money.Tickets > 500 || Money.Points > 4000, "the gift");
        StepFrames(60);
        Assert.Same(doors[2]._button, Selected);
        doors[2]._button.Interactable = false;
        StepFrames(2);
        Assert.Contains(Selected, doors.Select(static door => door._button));
    }

    [Fact]
    public void ArrowKeysChangeTheOptionsOfASingleRace()
    {
        OpenMenu(tickets: 0, points: 0);
        var races = (SinglePlayerMenuPanel)Open(MainMenuPage.Single);
        MultiStateToggleButton[] choices = [races._difficultyToggle, races._lapsNumberToggle, races._raceTypeToggle, races.TracksToggle];
        foreach (MultiStateToggleButton choice in choices)
        {
            _hand.Step(MoveDirection.Up);
            Assert.Same(choice, Selected);
            int before = choice.ActiveStateIndex;
            _hand.Step(MoveDirection.Left);
            Assert.Equal((before + choice.States.Count - 1) % choice.States.Count, choice.ActiveStateIndex);
            for (int i = 0; i < 2; i++)
                _hand.Step(MoveDirection.Right);
            Assert.Equal((before + 1) % choice.States.Count, choice.ActiveStateIndex);
        }
    }

    private static MainMenuPanel Open(MainMenuPage page)
    {
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(page);
        StepFrames(60);
        return menu.CurrentPanel!;
    }

    private static void GoToTab(MainMenuPage page) =>
        EventSystem.Current!.Select(MainMenuNavigator.Instance.GetButton(page)._button!.SceneObject);
}
