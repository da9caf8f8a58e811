using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Screens;

/// <summary>VIP players choose one of two parts, and the services decide whether the choice is valid.</summary>
public sealed class PartChoiceTests()
    : SignedInTest(new GameRules { Experience = LeagueRecords.BuildExperienceRules(), Research = ResearchRecords.BuildRules() })
{
    private KivoRnDCatalog _research = null!;

    private static KivoRewardFeedbackManager Reveal => KivoRewardFeedbackManager.Instance;
    private static PackRewardFeedback Pack => Reveal.PackRewardFeedback;

    [Fact]
    public void CarPartIsNotShownAsWonIfTheServicesRefuseItsChoice()
    {
        LoadResearch();
        int[] epic = Find(PartRarity.Epic);
        OfferChoices(epic, Find(PartRarity.Legendary));
        OpenRewardScreen();
        Reveal.SetPartsFeedback([
            _research.Description!.PerformancePartDescs[epic[0]],
            _research.Description.PerformancePartDescs[Find(PartRarity.Regular)[0]],
        ]);
        Reveal.DisplayAllRewards(null, displayEquipButton: false);
        Pack.OnClick();
        StepFrames(40);

        TurnNext();
        Assert.False(Pack._partChoiceUI._root.ActiveSelf);
        ChooseSecondPartWithKeys();
        Assert.Equal(epic[1], Player.RndProfile.GenerateOwnedPartsList().Single().PartDescUID);

        TurnNext();
        ChooseAfterTheServicesWithdrewThePair();
        Assert.True(Reveal._closeClicker.SceneObject.ActiveInHierarchy);
        Assert.Equal("1", Pack._regularParts.Text.Split(' ')[0]);
        Assert.Equal("1", Pack._epicParts.Text.Split(' ')[0]);
        Assert.False(Pack._legendarySumDisplay.ActiveSelf);
        Reveal.OnCloseClick();
        StepFrames(60);
        Assert.False(Reveal.IsShowing || Pack.HasChoices);
        Assert.Single(Player.RndProfile.GenerateOwnedPartsList());
    }

    private void LoadResearch()
    {
        _research = DataAsset.Create<KivoRnDCatalog>();
        _research.SetDatabaseData(ResearchRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(_research);
        new SceneObject("Pictures").AddComponent<RnDIconCache>();
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
    }

    private int[] Find(PartRarity rarity)
    {
        IEnumerable<PerformancePartDescription> parts = _research.Description!.PerformancePartDescs.Values;
        return [.. parts.Where(part => part.Rarity == rarity).Select(static part => part.UniqueID)];
    }

    /// <summary>Lets the player choose one of the first two epic parts, and then one of the first two legendary parts.</summary>
    private void OfferChoices(int[] epic, int[] legendary) =>
        Change(player =>
            player["rndProfile"]!["vipPartsChoices"] = new JsonArray(
                new JsonObject { ["UID"] = 4, ["perfsPartsDescsUIDs"] = new JsonArray(epic[0], epic[1]) },
                new JsonObject { ["UID"] = 7, ["perfsPartsDescsUIDs"] = new JsonArray(legendary[0], legendary[1]) }
            )
        );

    private void OpenRewardScreen()
    {
        new SceneObject("Devices").AddComponent<ZorvikInputManager>();
        var keys = new SceneObject("Events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        ControlSheets.FillMenus(keys._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>());
        UiRect popups = UiKit.Box(UiKit.Screen(), "Popups");
        popups.SceneObject.SetActive(false);
        RewardPopups.Add(popups);
        popups.SceneObject.AddComponent<PopupManager>();
        popups.SceneObject.SetActive(true);
        StepFrames(3);
    }

    private void ChooseSecondPartWithKeys()
    {
        Pack.OnClick();
        StepUntil(static () => Pack._partChoiceUI._root.ActiveSelf);
        // Presses that were meant for turning cards don't choose a part.
        StepFrames(6);
        Vector3 left = ((UiRect)Pack._partChoiceUI._part1UI.Transform).Position;
        InputDriver.Click(new Vector2(left.X, left.Y));
        StepFrames(6);
        for (int i = 0; i < 3; i++)
            OneDevice.Tap(Key.Return, pause: 56);
        Assert.True(Pack._partChoiceUI._root.ActiveSelf && !Reveal._inputBlocker.ActiveSelf);
        OneDevice.Tap(Key.RightArrow);
        OneDevice.Tap(Key.Return);
        StepUntil(static () => !Reveal._inputBlocker.ActiveSelf);
    }

    /// <summary>Chooses a part of a pair that the services no longer offer, so the player gets neither part.</summary>
    private void ChooseAfterTheServicesWithdrewThePair()
    {
        Service.Change([Player.ServerUID], static players => players[0].Data["rndProfile"]!["vipPartsChoices"] = new JsonArray());
        Pack._partChoiceUI.OnPart1Choice();
        StepUntil(static () => !Reveal._inputBlocker.ActiveSelf);
        StepFrames(80);
    }

    private static void TurnNext()
    {
        Pack.OnClick();
        StepFrames(40);
    }
}
