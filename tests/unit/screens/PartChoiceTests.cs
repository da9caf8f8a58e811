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
    [Fact]
    public void CarPartIsNotShownAsWonIfTheServicesRefuseItsChoice()
    {
        KivoRnDCatalog research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDatabaseData(ResearchRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(research);
        new SceneObject("Pictures").AddComponent<RnDIconCache>();
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        int[] epic = Find(PartRarity.Epic);
        int[] legendary = Find(PartRarity.Legendary);
        Change(player =>
            player["rndProfile"]!["vipPartsChoices"] = System.Text.Json.Nodes.JsonNode.Parse(
                $$"""
                [{ "UID": 4, "perfsPartsDescsUIDs": [{{epic[0]}}, {{epic[1]}}] }, { "UID": 7, "perfsPartsDescsUIDs": [{{legendary[
                    0
                ]}}, {{legendary[1]}}] }]
                """
            )
        );

        new SceneObject("Devices").AddComponent<ZorvikInputManager>();
        var keys = new SceneObject("Events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        ControlSheets.FillMenus(keys._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>());
        UiRect popups = UiKit.Box(UiKit.Screen(), "Popups");
        popups.SceneObject.SetActive(false);
        RewardPopups.Add(popups);
        popups.SceneObject.AddComponent<PopupManager>();
        popups.SceneObject.SetActive(true);
        StepFrames(3);
        KivoRewardFeedbackManager reveal = KivoRewardFeedbackManager.Instance;
        PackRewardFeedback pack = reveal.PackRewardFeedback;
        reveal.SetPartsFeedback([
            research.Description!.PerformancePartDescs[epic[0]],
            research.Description.PerformancePartDescs[Find(PartRarity.Regular)[0]],
        ]);
        reveal.DisplayAllRewards(null, displayEquipButton: false);
        pack.OnClick();
        StepFrames(40);

        TurnNext();
        Assert.False(pack._partChoiceUI._root.ActiveSelf);
        pack.OnClick();
        StepUntil(() => pack._partChoiceUI._root.ActiveSelf);
        // Presses that were meant for turning cards don't choose a part.
        StepFrames(6);
        Vector3 left = ((UiRect)pack._partChoiceUI._part1UI.Transform).Position;
        InputDriver.Click(new Vector2(left.X, left.Y));
        StepFrames(6);
        for (int i = 0; i < 3; i++)
            OneDevice.Tap(Key.Return, pause: 56);
        Assert.True(pack._partChoiceUI._root.ActiveSelf && !reveal._inputBlocker.ActiveSelf);
        OneDevice.Tap(Key.RightArrow);
        OneDevice.Tap(Key.Return);
        StepUntil(() => !reveal._inputBlocker.ActiveSelf);
        Assert.Equal(epic[1], Player.RndProfile.GenerateOwnedPartsList().Single().PartDescUID);

        TurnNext();
        // The services withdraw the second pair before the player chooses, so the player gets neither part.
        Service.Change([Player.ServerUID], static players =>
            players[0].Data["rndProfile"]!["vipPartsChoices"] = new System.Text.Json.Nodes.JsonArray()
        );
        pack._partChoiceUI.OnPart1Choice();
        StepUntil(() => !reveal._inputBlocker.ActiveSelf);
        StepFrames(80);
        Assert.Equal(
            (true, "1", "1", false),
            (
                reveal._closeClicker.SceneObject.ActiveInHierarchy,
                pack._regularParts.Text.Split(' ')[0],
                pack._epicParts.Text.Split(' ')[0],
                pack._legendarySumDisplay.ActiveSelf
            )
        );
        reveal.OnCloseClick();
        StepFrames(60);
        Assert.False(reveal.IsShowing || pack.HasChoices);
        Assert.Single(Player.RndProfile.GenerateOwnedPartsList());

        int[] Find(PartRarity rarity) =>
            [
                .. research
                    .Description!.PerformancePartDescs.Values.Where(part => part.Rarity == rarity)
                    .Select(static part => part.UniqueID),
            ];

        void TurnNext()
        {
            pack.OnClick();
            StepFrames(40);
        }
    }
}
