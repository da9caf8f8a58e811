using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Shows the rewards of a season or of one of its events. Opens by itself when there are results.</summary>
internal sealed class PrizeWindow : IMenuArea, IScreenTexts
{
    public static GameText[] Texts =>
        [
            new(
                "GP_PRIZE_OVER",
                "The season is over",
                "La saison est terminée",
                "Die Saison ist zu Ende",
                "La temporada ha terminado",
                "La stagione è finita"
            ),
            new("GP_PRIZE_DRIVEN", "Completed", "Couru jusqu’au bout", "Ganz gefahren", "Corrido hasta el final", "Corso fino in fondo"),
            new(
                "GPEVENTS_QUALIF_REWARD_OBJECTIVE",
                "Complete qualifying to earn a reward here.",
                "Courez les qualifications : une récompense vous attendra ici.",
                "Fahre das Qualifying, dann wartet hier eine Belohnung.",
                "Corre la clasificación y aquí te esperará una recompensa.",
                "Corri le qualifiche e qui ti aspetterà una ricompensa."
            ),
            new(
                "GPEVENTS_RACE_REWARD_OBJECTIVE",
                "Complete both parts of the race to earn a reward here.",
                "Courez les deux parties de la course : une récompense vous attendra ici.",
                "Fahre beide Teile des Rennens, dann wartet hier eine Belohnung.",
                "Corre las dos partes de la carrera y aquí te esperará una recompensa.",
                "Corri entrambe le parti della gara e qui ti aspetterà una ricompensa."
            ),
            new(
                "GP_PRIZE_NONE",
                "No cup this time. You need %%points%% points for the first one.",
                "Pas de coupe cette fois. La première demande %%points%% points.",
                "Diesmal kein Pokal. Für den ersten braucht es %%points%% Punkte.",
                "Esta vez no hay copa. La primera pide %%points%% puntos.",
                "Niente coppa questa volta. Per la prima servono %%points%% punti."
            ),
        ];

    public static void AddTo(MenuParts menu)
    {
        var rewards = menu.Popups.SceneObject.AddComponent<GPEventCheckRewards>();
        rewards._rewardPopup = Add(menu.Popups, menu.Content);
        const int series = (int)GPEventMainMenuPanel.GPEventSubPanels.SeriesSubPanel;
        var panel = (GPEventUISeriesSubPanel)menu.Menu.GPEventPanel!._subPanels[series];
        panel._rewardPopup = rewards._rewardPopup;
    }

    public static GPEventRewardPopup Add(Component popups, ContentOutput content)
    {
        GPEventRewardPopup popup = RewardPopups.MakeStage<GPEventRewardPopup>(popups, "Season's prize", out UiRect stage);
        popup._type = PopupType.GPEventReward;
        UiRect place = UiKit.Box(stage, "Prize").Fill();
        GPEventSeriesRewardPanel prize = popup._rewardPopup = place.SceneObject.AddComponent<GPEventSeriesRewardPanel>();
        prize._headerEventBackgroundImage = UiKit
            .Shape(place, null, Color.Black, "Of an event")
            .At(UiAnchor.TopCenter, 0f, -112f, 1500f, 116f);
        prize._headerSeriesBackgroundImage = UiKit
            .Shape(place, null, Color.Black, "Of a part")
            .At(UiAnchor.TopCenter, 0f, -112f, 1500f, 116f);
        prize._headerSeriesBackgroundImage.Slant = UiStyle.Slant;
        prize._completedBackgroundGreen = Color.Lerp(UiStyle.Good, Color.Black, 0.5f);
        prize._flareBackgroundImage = UiKit
            .Shape(place, content.From<Catalogs.SeasonPictures, Sprite>(Catalogs.SeasonPictures.Glow), Color.White, "Flare")
            .At(UiAnchor.TopCenter, 0f, -160f, 620f, 360f)
            .FadesInAndOut(0.6f);
        prize._bronzeBackgroundSprite = Banner(0);
        prize._silverBackgroundSprite = Banner(1);
        prize._goldBackgroundSprite = Banner(2);
        prize._popupTitleText = UiKit
            .Text(place, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -64f, 1400f, 56f)
            .WithText("LEVEL_CONGRATULATIONS")
            .Localized();
        prize._gpEventsCongratulationsLocalization = new("LEVEL_CONGRATULATIONS");
        prize._eventTitleText = UiKit
            .Fit(UiKit.Text(place, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -118f, 1500f, 104f);
        // The cup stands between two texts. If there is no cup, the row moves the texts together.
        const float cup = 210f;
        const float side = 560f;
        HorizontalLayout reached = UiKit.Row(place, 35f, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -236f, 1500f, cup);
        VerticalLayout how = UiKit.Column(UiKit.Box(reached, "How").Sized(side, cup), 0f, UiAnchor.MiddleRight).Fill();
        prize._eventTierText = UiKit.Fit(UiKit.Text(how, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleRight)).Sized(height: 72f);
        prize._cupImage = TierPieces.Cup(reached, content).Sized(cup, cup);
        prize._pointsText = UiKit.Fit(UiKit.Text(reached, UiStyle.WindowTitle, "", UiStyle.Gold)).Sized(side, 72f);
        prize._rewardsUI = TierPieces.AddCards(UiKit.Box(place, "Cards").At(UiAnchor.TopCenter, 0f, -484f, 1500f, 440f));
        prize._completedLocalizedText = UiKit
            .Text(how, UiStyle.Plain, "", UiStyle.Text, UiAnchor.MiddleRight)
            .Sized(height: 44f)
            .WithText("GP_PRIZE_DRIVEN")
            .Localized();
        prize._collectRewardButton = UiKit
            .Button(place, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 56f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .OnClick(prize.OnCollectButton)
            .WithText("LEVEL_COLLECT");
        prize._collectRewardButtonText = prize._collectRewardButton.Localized();
        prize._collectLocalization = new("LEVEL_COLLECT");
        prize._continueLocalization = new("GP_CONTINUE");
        prize._closeButton = UiKit
            .Button(place, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 56f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .OnClick(prize.Close)
            .WithText("GP_CONTINUE");
        prize._objectiveText = UiKit
            .Paragraph(place, UiStyle.Heading, UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 40f, 1300f, 180f)
            .WithText("GPEVENTS_QUALIF_REWARD_OBJECTIVE")
            .Localized();
        UiKit.UsedTextIds.Add("GPEVENTS_RACE_REWARD_OBJECTIVE");
        popup._defaultSelectable = prize._collectRewardButton.SceneObject;
        popup._noRewardPopup = AddResult(stage, popup);
        popup._detailsPopup = AddDetails(stage, content);
        return popup;

        Sprite Banner(int quality) => content.From<Catalogs.SeasonPictures, Sprite>(Catalogs.SeasonPictures.Banners[quality]);
    }

    private static GPEventNoRewardPanel AddResult(UiRect stage, GPEventRewardPopup popup)
    {
        UiRect place = UiKit.Box(stage, "Result").Fill();
        var result = place.SceneObject.AddComponent<GPEventNoRewardPanel>();
        UiKit
            .Text(place, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 270f, 1400f, 56f)
            .WithText("GP_PRIZE_OVER");
        result._eventTitleText = UiKit
            .Fit(UiKit.Text(place, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, 180f, 1500f, 104f);
        result._pointsText = UiKit
            .Fit(UiKit.Text(place, new TypeStyle(UiStyle.Display, 120f), "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, 10f, 1400f, 150f);
        result._completedLocalizedText = UiKit
            .Text(place, UiStyle.Plain, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 110f, 1400f, 48f)
            .WithText("GP_PRIZE_DRIVEN")
            .Localized();
        result._neededPoints = UiKit
            .Fit(UiKit.Text(place, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, -120f, 1400f, 48f)
            .WithText("GP_PRIZE_NONE")
            .Localized();
        result._closeButton = UiKit
            .Button(place, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 56f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .WithText("GP_CONTINUE");
        UiKit
            .Button(place, "")
            .At(UiAnchor.BottomCenter, 0f, 56f + UiStyle.ButtonHeight + 24f, UiStyle.ButtonWidth + 60f, 64f)
            .OnClick(popup.OpenRewardDetailsPanel)
            .WithText("GP_REWARDS");
        place.SceneObject.SetActive(false);
        return result;
    }

    private static GPEventRewardDetailsPanel AddDetails(UiRect stage, ContentOutput content)
    {
        UiRect place = UiKit.Box(stage, "Tiers").Fill();
        var details = place.SceneObject.AddComponent<GPEventRewardDetailsPanel>();
        VerticalLayout column = UiKit.Column(place, UiStyle.Gap).At(UiAnchor.MiddleCenter, 0f, 50f, 1480f, 640f);
        details._rankTabWidget = column.RankTabs();
        details._rewardPanel = TierPieces.Add(column, content);
        details._closeButton = UiKit
            .Button(place, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 56f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .OnClick(details.Close)
            .WithText("GP_CONTINUE");
        place.SceneObject.SetActive(false);
        return details;
    }
}
