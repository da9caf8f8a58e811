using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.UI.Ads;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Screens;

/// <summary>The player's missions side by side: four regular ones and one e-sport mission.</summary>
internal sealed class MissionsPage : IMenuArea, IScreenTexts
{
    private const float CardWidth = 336f;
    private const float CardHeight = 590f;
    private const float Inner = 28f;
    private const float StripHeight = 12f;
    private const float SmallButton = 52f;
    private const int Cards = 5;

    public static GameText[] Texts =>
        [
            new("MENU_MISSIONS", "Missions", "Missions", "Missionen", "Misiones", "Missioni"),
            new("MISSIONS_COLLECT", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
            new(
                "MISSIONS_NONE",
                "No missions right now.",
                "Aucune mission pour l'instant.",
                "Gerade gibt es keine Missionen.",
                "No hay misiones por ahora.",
                "Per ora non ci sono missioni."
            ),
            new(
                "MISSIONS_LOCKED",
                "Esports missions unlock in the elite league.",
                "Les missions e-sport se débloquent en ligue élite.",
                "E-Sport-Missionen gibt es ab der Elite-Liga.",
                "Las misiones de e-sport se desbloquean en la liga élite.",
                "Le missioni e-sport si sbloccano nella lega élite."
            ),
            new("MISSIONS_ESPORT", "Esports", "E-sport", "E-Sport", "E-sport", "E-sport"),
            new("MISSIONS_SKIP", "Skip", "Passer", "Überspringen", "Omitir", "Salta"),
            new(
                "MISSIONS_PERSISTENT",
                "%%details%%: %%count%% of %%count2%%",
                "%%details%% : %%count%% sur %%count2%%",
                "%%details%%: %%count%% von %%count2%%",
                "%%details%%: %%count%% de %%count2%%",
                "%%details%%: %%count%% di %%count2%%"
            ),
        ];

    public static void AddTo(MenuParts menu)
    {
        UiRect box = UiKit.Box(menu.Menu, "Missions").Fill();
        var panel = box.SceneObject.AddComponent<MissionsMenuPanel>();
        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(UiStyle.SideShade), "Shade").Fill(top: MenuHeader.Height);
        UiKit
            .Shape(box, null, UiStyle.Accent, "Mark")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 44f, 14f, 76f)
            .Slant = UiStyle.Slant;
        UiKit
            .Text(box, new TypeStyle(UiStyle.Display, 72f), "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 48f, -MenuHeader.Height - 38f, 900f, 90f)
            .WithText("MENU_MISSIONS");
        HorizontalLayout row = UiKit
            .Row(box, UiStyle.Gap, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, PageBar.Height + 40f, UiStyle.Width - 2f * UiStyle.Margin, CardHeight);
        panel._missionItemsParent = row.UiRect;
        panel._missionItems = [.. Enumerable.Repeat<MissionItemUI?>(null, Cards)];
        var settings = menu.Content.Data<MissionsUISettings>("Mission cards", static settings =>
        {
            settings._backgroundDefaultColors = [UiStyle.Panel, UiStyle.Accent];
            settings._backgroundCompletedColors = [UiStyle.Raised, UiStyle.Good];
        });
        panel._missionItemTemplate = AddCard<MissionItemUI>(row, settings);
        AddDaily(panel._missionItemTemplate);
        panel._missionItemTemplate.AsTemplate();
        panel._esportMissionItemTemplate = AddCard<EsportMissionItemUI>(row, settings);
        Button skip = AddESport(panel._esportMissionItemTemplate);
        panel._esportMissionItemTemplate.AsTemplate();
        ButtonClassic achievements = UiKit
            .Button(box, "")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 44f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .WithText("ACHIEVEMENTS")
            .FlashesRepeatedly();
        panel._achievementsFlash = achievements.GetComponent<UIFlashingButton>()!;
        panel._achievementsFlash._animationCooldown = 3f;
        panel._achievements = AchievementsWindow.Add(menu.Popups);
        achievements.OnClick(panel._achievements.Open);
        panel._defaultSelectable = achievements.SceneObject;
        skip.AsPayButton(achievements);
        box.SceneObject.SetActive(false);
        // Shows on the duel page how many duels the player has finished, and how many the next reward requires.
        Label line = UiKit
            .Text(menu.Menu._initialPanel, UiStyle.Small, "", UiStyle.Gold)
            .At(UiAnchor.BottomLeft, UiStyle.Margin + 30f, PageBar.Height + 116f, 640f, 24f)
            .WithText("MISSIONS_PERSISTENT");
        line.SceneObject.AddComponent<MissionItemUILite>()._text = line.Localized();
        menu.AddPage(
            MenuParts.Missions,
            MainMenuPage.Challenges,
            "MENU_MISSIONS",
            panel,
            [
                [],
            ]
        );
    }

    private static T AddCard<T>(Component row, MissionsUISettings settings)
        where T : MissionItemUI, new()
    {
        UiRect place = UiKit.Box(row, typeof(T).Name).Sized(CardWidth, CardHeight);
        UiRect turning = UiKit.Box(place, "Card").Fill();
        turning.Pivot = new Vector2(0.5f, 0.5f);
        var card = place.SceneObject.AddComponent<T>();
        card._settings = settings;
        card._canvasGroup = turning.SceneObject.AddComponent<CanvasGroup>();
        Image ground = UiKit.Panel(turning, UiStyle.Panel, name: "Ground").Fill();
        Image strip = UiKit.Shape(turning, null, UiStyle.Accent, "Strip");
        strip.UiRect.Pivot = new Vector2(0.5f, 1f);
        strip.UiRect.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, StripHeight));
        card._backgrounds = [ground, strip];

        UiRect empty = UiKit.Box(turning, "Empty").Fill();
        UiRect full = UiKit.Box(turning, "Mission").Fill();
        card._noCurrentMission = empty.SceneObject;
        card._missionContainer = full.SceneObject;
        UiKit.Paragraph(empty, UiStyle.Small, UiStyle.Muted, UiAnchor.MiddleCenter).Fill(Inner, 0f, Inner).WithText("MISSIONS_NONE");

        card._title = UiKit
            .Fit(UiKit.Text(full, UiStyle.Heading, ""))
            .At(UiAnchor.TopLeft, Inner, -36f, CardWidth - 2f * Inner, 50f)
            .WithText("MISSION_SINGLE")
            .Localized();
        card._description = UiKit
            .Paragraph(full, UiStyle.Plain, UiStyle.Text.WithAlpha(0.86f))
            .At(UiAnchor.TopLeft, Inner, -96f, CardWidth - 2f * Inner, 170f)
            .WithText("MISSION_SINGLE_TEXT")
            .Localized();

        HorizontalLayout steps = UiKit.Row(full, 8f, UiAnchor.BottomLeft).At(UiAnchor.BottomLeft, Inner, 246f, CardWidth - 2f * Inner, 52f);
        card._currentProgressText = UiKit.Text(steps, new TypeStyle(UiStyle.Digits, 48f), "");
        UiKit.Text(steps, UiStyle.Number, "/", UiStyle.Muted);
        card._maxProgressText = UiKit.Text(steps, UiStyle.Number, "", UiStyle.Muted);
        Image track = UiKit.Shape(full, null, UiStyle.Line, "Track").At(UiAnchor.BottomLeft, Inner, 226f, CardWidth - 2f * Inner, 10f);
        card._progressSlider = UiKit.Shape(track, null, UiStyle.Gold, "Progress").Fill();
        card._progressSlider.Kind = ImageKind.Filled;

        UiRect money = UiKit.Box(full, "Money").At(UiAnchor.BottomLeft, Inner, 166f, 150f, 46f);
        UiRect experience = UiKit.Box(full, "Experience").At(UiAnchor.BottomRight, -Inner, 166f, 130f, 46f);
        HorizontalLayout amount = UiKit.Row(money, 6f).Fill();
        card._rewardTypeIconText = UiKit.Text(amount, UiStyle.Action, "", UiStyle.Gold);
        card._rewardsText = UiKit.Text(amount, UiStyle.Number, "", UiStyle.Gold);
        HorizontalLayout points = UiKit.Row(experience, 6f, UiAnchor.MiddleRight).Fill();
        card._rewardXPText = UiKit.Text(points, UiStyle.Number, "", UiStyle.Sky);
        UiKit.Text(points, UiStyle.Small, "XP", UiStyle.Sky);

        ButtonClassic collect = UiKit
            .Button(full, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 78f, CardWidth - 2f * Inner, UiStyle.ButtonHeight)
            .OnClick(card.OnCollectRewardClicked)
            .WithText("MISSIONS_COLLECT");
        card._collectRewardsButton = collect;

        ClipPlayer turn = card._animation = place.SceneObject.AddComponent<ClipPlayer>();
        turn._playsAutomatically = false;
        turn._clips =
        [
            new ClipBuilder(card._flipAnimationName, place)
                .Change(turning, Animated.LocalScale, Vector3.One, new Vector3(0.02f, 1.04f, 1f), 0.18f)
                .At(0.18f)
                .Change(turning, Animated.LocalScale, new Vector3(0.02f, 1.04f, 1f), Vector3.One, 0.18f),
            new ClipBuilder(card._flipResetAnimationName, place).Change(turning, Animated.LocalScale, Vector3.One, Vector3.One, 0.01f),
        ];
        return card;
    }

    /// <summary>Adds the remaining time, and two ways to skip the mission: watching an ad or paying.</summary>
    private static void AddDaily(MissionItemUI card)
    {
        Component full = card._missionContainer.Transform;
        UiRect clock = UiKit.Box(full, "Time").At(UiAnchor.TopRight, -Inner, -14f, 220f, 24f);
        card._skippableMissionContainer = clock.SceneObject;
        card._cooldownText = UiKit.Fit(UiKit.Text(clock, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleRight)).Fill();

        UiRect ways = UiKit.Box(full, "Skip").At(UiAnchor.BottomCenter, 0f, 16f, CardWidth - 2f * Inner, SmallButton);
        card._skipButton = ways.SceneObject;
        UiRect film = UiKit.Box(ways, "Film").At(UiAnchor.MiddleLeft, 0f, 0f, 168f, SmallButton);
        ButtonClassic watch = UiKit.Button(film, "").Fill().OnClick(card.OnSkipMissionClicked);
        UiKit.Fit(watch.GetLabel()).Fill().WithText("MISSIONS_SKIP");
        var advert = film.SceneObject.AddComponent<KivoAdButton>();
        advert._adType = KivoAdType.SkipChallenge;
        advert._button = watch;
        advert._visualContainer = watch.SceneObject;

        UiRect pay = UiKit.Box(ways, "Pay").At(UiAnchor.MiddleRight, 0f, 0f, 104f, SmallButton);
        var pack = card._skipItemPack = pay.SceneObject.AddComponent<MissionSkipItemPack>();
        ButtonClassic buy = UiKit.Button(pay, "").Fill().OnClick(pack.OnInfoButtonClicked);
        pack._price = UiKit.Fit(buy.GetLabel()).Fill();
    }

    /// <summary>Adds the content of an e-sport mission's card. Returns the button that skips the mission for tickets.</summary>
    private static ButtonClassic AddESport(EsportMissionItemUI card)
    {
        Component full = card._missionContainer.Transform;
        UiKit
            .Text(full, UiStyle.Small, "", UiStyle.Sky, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Inner, -14f, 200f, 24f)
            .WithText("MISSIONS_ESPORT");
        card._currencyRewardsContainer = card._rewardsText.Transform.Parent!.Parent!.SceneObject;
        card._xpRewardsContainer = card._rewardXPText.Transform.Parent!.Parent!.SceneObject;
        ButtonClassic launch = UiKit
            .Button(full, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 78f, CardWidth - 2f * Inner, UiStyle.ButtonHeight)
            .OnClick(card.LaunchMissionClicked)
            .WithText("MENU_RACE");
        card._launchButton = launch;
        UiRect skip = UiKit.Box(full, "Skip").At(UiAnchor.BottomCenter, 0f, 16f, CardWidth - 2f * Inner, SmallButton);
        card._skipButton = skip.SceneObject;
        ButtonClassic pay = UiKit.Button(skip, "").Fill().OnClick(card.OnSkipMissionClicked);
        UiKit.Fit(pay.GetLabel()).Fill(right: 84f).WithText("MISSIONS_SKIP");
        card._skipCostText = UiKit
            .Text(pay, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -20f, 0f, 90f, 40f);

        Image locked = UiKit.Panel(card, UiStyle.Panel.WithAlpha(1f), name: "Locked").Fill(top: StripHeight);
        locked.BlocksPointers = true;
        card._lockedContainer = locked.SceneObject;
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Gold, "Lock").At(UiAnchor.MiddleCenter, 0f, 90f, 84f, 84f);
        UiKit
            .Paragraph(locked, UiStyle.Plain, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.MiddleCenter, 0f, -60f, CardWidth - 2f * Inner, 170f)
            .WithText("MISSIONS_LOCKED");
        return pay;
    }
}
