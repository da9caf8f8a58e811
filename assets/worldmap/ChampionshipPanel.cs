using Zorvik.Assets.Screens;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The panel beside the map while a championship is open.</summary>
internal sealed class ChampionshipPanel : IScreenTexts
{
    public const float Width = ChampionshipSlides.Width;

    private const float Top = SceneHeader.Height + 24f;
    private const float Height = 700f;
    private const float Edge = 32f;
    private const float Inner = Width - 2f * Edge;
    private const float Lower = ChampionshipSlides.Height;

    // Single-player championships: distance from the top to the progress, and from the progress to the rewards.
    private const float Progress = 100f;
    private const float Rewards = 72f;

    public static GameText[] Texts =>
        [
            new(
                "CHAMPIONSHIP_STARSNEEDED",
                "stars needed",
                "étoiles requises",
                "Sterne nötig",
                "estrellas necesarias",
                "stelle necessarie"
            ),
            new(
                "CHAMPIONSHIP_DOFIRST",
                "Finish %%championshipName%% first",
                "Finissez d'abord %%championshipName%%",
                "Fahre erst %%championshipName%%",
                "Acaba antes %%championshipName%%",
                "Prima finisci %%championshipName%%"
            ),
            new(
                "CHAMPIONSHIP_SUGGESTED",
                "Recommended rating: %%suggestedPI%%",
                "Performance conseillée : %%suggestedPI%%",
                "Empfohlene Stärke: %%suggestedPI%%",
                "Rendimiento recomendado: %%suggestedPI%%",
                "Prestazioni consigliate: %%suggestedPI%%"
            ),
            new(
                "CHAMPIONSHIP_ALLSTARS",
                "You've won every star!",
                "Toutes ses étoiles sont à vous !",
                "Alle Sterne gehören dir!",
                "¡Todas sus estrellas son tuyas!",
                "Tutte le stelle sono tue!"
            ),
            new(
                "CHAMPIONSHIP_VALIDATED",
                "A star in each race",
                "Une étoile dans chaque course",
                "Ein Stern in jedem Rennen",
                "Una estrella en cada carrera",
                "Una stella in ogni gara"
            ),
            new(
                "CHAMPIONSHIP_CHOOSE",
                "Choose a race on the map. Each is worth up to three stars, and stars unlock more of the island.",
                "Choisissez une course sur la carte. Chacune vaut jusqu'à trois étoiles, et les étoiles ouvrent la suite de l'île.",
                "Wähle ein Rennen auf der Karte. Jedes bringt bis zu drei Sterne, und Sterne öffnen mehr von der Insel.",
                "Elige una carrera en el mapa. Cada una da hasta tres estrellas, y las estrellas abren más partes de la isla.",
                "Scegli una gara sulla mappa. Ognuna vale fino a tre stelle, e le stelle aprono altre parti dell'isola."
            ),
            new(
                "CHAMPIONSHIP_FORALLSTARS",
                "For all stars",
                "Pour toutes ses étoiles",
                "Für alle seine Sterne",
                "Por todas sus estrellas",
                "Per tutte le sue stelle"
            ),
            new(
                "CHAMPIONSHIP_DRIVE",
                "Set your best lap in each race: the faster you are, the more points you score. Most points at the end wins.",
                "Faites votre meilleur tour dans chacune de ses courses : plus vous êtes rapide, plus vous marquez de points. Celui qui en a le plus à la fin gagne.",
                "Fahre in jedem seiner Rennen deine beste Runde: Je schneller du bist, desto mehr Punkte bekommst du. Wer am Ende die meisten hat, gewinnt.",
                "Haz tu mejor vuelta en cada una de sus carreras: cuanto más rápido seas, más puntos tendrás. Gana quien más tenga al final.",
                "Fai il tuo giro migliore in ognuna delle sue gare: più sei veloce, più punti ottieni. Vince chi alla fine ne ha di più."
            ),
            new("CHAMPIONSHIP_BESTREWARDS", "For the winner", "Pour le vainqueur", "Für den Sieger", "Para el ganador", "Per il vincitore"),
            new("CHAMPIONSHIP_MYREWARDS", "For your position", "Pour votre place", "Für deinen Platz", "Por tu puesto", "Per il tuo posto"),
            new(
                "CHAMPIONSHIP_LOCKEDPART",
                "Unlock this part of the map first.",
                "Débloquez d'abord cette partie de la carte.",
                "Schalte erst diesen Teil der Karte frei.",
                "Desbloquea antes esta parte del mapa.",
                "Sblocca prima questa parte della mappa."
            ),
            new("CHAMPIONSHIP_TAKEPART", "Join", "Participer", "Teilnehmen", "Participar", "Partecipa"),
            new(
                "MENUCHAMPIONSHIPLEADERBOARD_NOCAR",
                "You need a car of class %%carCategory%%.",
                "Il vous faut une voiture de classe %%carCategory%%.",
                "Du brauchst ein Auto der Klasse %%carCategory%%.",
                "Necesitas un coche de clase %%carCategory%%.",
                "Ti serve un'auto di classe %%carCategory%%."
            ),
        ];

    public static UIChampionshipMenu Add(Canvas screen, ContentOutput content)
    {
        UiRect root = UiKit.Box(screen, "Championship").Fill();
        root.SceneObject.SetActive(false);
        root.SceneObject.AddComponent<CanvasGroup>();
        var menu = root.SceneObject.AddComponent<UIChampionshipMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        menu._soundZoom = MenuSounds.Of(UISoundManager.UISoundAction.SlideIn);
        menu._championshipDiapoNames = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);

        // A menu activates its direct children. Inside this box, parts of the content can stay hidden.
        UiRect box = UiKit.Box(root, "Content").Fill();
        Image ground = UiKit
            .Panel(box, UiStyle.Panel, throwsShadow: true, name: "Panel")
            .At(UiAnchor.TopLeft, UiStyle.Margin, -Top, Width, Height);
        ground.BlocksPointers = true;
        menu._imageDiapoBackground = UiKit
            .Box(ground, "Land")
            .At(UiAnchor.TopLeft, 0f, 0f, Width, ChampionshipSlides.Height)
            .CoverImage(ChampionshipSlides.Ratio);
        menu._imageDiapoBlazon = UiKit.Shape(ground, null, Color.White, "Crest").At(UiAnchor.TopLeft, Edge, -28f, 150f, 165f);
        menu._imageDiapoCars = UiKit.Shape(ground, null, Color.White, "Car").At(UiAnchor.TopRight, -24f, -96f, 312f, 136f);
        menu._textChampionshipName = UiKit
            .Fit(UiKit.Text(ground, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, Edge, -Lower - 16f, Inner, 72f);
        menu._textChampionshipComment = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted))
            .At(UiAnchor.TopLeft, Edge + 44f, -Lower - 84f, Inner - 90f, 40f);
        menu._iconClock = UiKit
            .Shape(ground, UiShapes.Ring, UiStyle.Muted, "Clock")
            .At(UiAnchor.TopLeft, Edge, -Lower - 90f, 28f, 28f)
            .SceneObject;
        menu._iconTickets = UiKit
            .Text(ground, UiStyle.Heading, TextIcon.KIVO_TICKETS, UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Edge, -Lower - 84f, 60f, 40f)
            .SceneObject;
        menu._panelSolo = AddSolo(ground);
        menu._panelPvp = AddPvP(ground);
        AddBoard(menu, box);
        menu._inscriptionPanel = Slide(ground, "Registration", out UiRect registration);
        UiKit
            .Button(registration, "", isMain: true)
            .At(UiAnchor.BottomLeft, 0f, 0f, 300f, UiStyle.ButtonHeight)
            .OnClick(menu.ButtonInscriptionPressed)
            .WithText("CHAMPIONSHIP_TAKEPART");
        menu._textInscriptionCost = UiKit
            .Fit(UiKit.Text(registration, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.BottomRight, 0f, 0f, 180f, UiStyle.ButtonHeight);
        menu._cantRegisterPanel = Slide(ground, "No car", out UiRect refusal);
        menu._textCantRegister = UiKit.Paragraph(refusal, UiStyle.Plain).At(UiAnchor.TopLeft, 0f, 0f, Inner, 70f);
        UiKit
            .Button(refusal, "")
            .At(UiAnchor.BottomLeft, 0f, 0f, 300f, UiStyle.ButtonHeight)
            .OnClick(menu.CantRegisterButtonContinuePressed)
            .WithText("COMMON_NEXT");
        root.SceneObject.SetActive(true);
        return menu;
    }

    /// <summary>Adds the leaderboard below the panel, and the list of all rewards to the right of the panel.</summary>
    private static void AddBoard(UIChampionshipMenu menu, UiRect root)
    {
        menu._panelLeaderboard = MapBoard.Add(root);
        var place = ((UiRect)menu._panelLeaderboard.Transform).At(UiAnchor.TopLeft, UiStyle.Margin, -Top - Height - 16f, Width, 224f);
        menu._leaderboardSlide = Slide(place);
        MapBoard.AddPlayer(menu._panelLeaderboard, UiKit.Box(root, "Player").Fill(), Width - 2f * Edge);
        menu._buttonToggleReward = MapBoard
            .RewardSwitch(menu._panelPvp)
            .At(UiAnchor.TopRight, 0f, 0f, UiKit.SwitchWidth, UiKit.SwitchHeight);
        UiRect rewards = UiKit.Box(root, "All rewards").Fill(left: UiStyle.Margin + Width);
        menu._panelBackground = UiKit.Shape(rewards, null, UiStyle.Ink.WithAlpha(UiStyle.SideShade), "Shade").Fill().UiRect;
        menu._panelBackground.SceneObject.SetActive(false);
        menu._panelRewardListPosition = rewards;
        menu._panelRewardListTemplate = RankedRewards.Add(rewards, 760f).AsTemplate().SceneObject;
    }

    private static UIChampionshipPanelSolo AddSolo(Image ground)
    {
        UiRect box = UiKit.Box(ground, "Solo").Fill(Edge, Edge, Edge, Lower + 104f);
        var panel = box.SceneObject.AddComponent<UIChampionshipPanelSolo>();
        UiKit.Shape(box, MapPictures.Star, Color.White, "Star").At(UiAnchor.TopLeft, 0f, 0f, 52f, 52f);
        panel._textStars = UiKit
            .Fit(UiKit.Text(box, new TypeStyle(UiStyle.Digits, 46f), "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, 56f, 2f, Inner - 130f, 52f);
        // What players must do to unlock the championship. Once it is unlocked, their progress is shown here instead.
        panel._textDoFirst = UiKit.Fit(UiKit.Text(box, UiStyle.Action, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 0f, -Progress, Inner, 36f);
        panel._imageCategory = UiKit.Shape(box, null, Color.White, "Class").At(UiAnchor.TopRight, 0f, 4f, 60f, 60f);
        Label index = UiKit
            .Fit(UiKit.Text(box, UiStyle.Action, ""))
            .At(UiAnchor.TopLeft, 0f, -58f, Inner, 36f)
            .WithText("CHAMPIONSHIP_SUGGESTED");
        panel._textSuggestedIP = index.Localized();

        UiRect open = UiKit.Box(box, "Open").Fill(top: Progress);
        UiRect complete = UiKit.Box(box, "Complete").Fill(top: Progress);
        panel._panelNotComplete = open.SceneObject;
        panel._panelComplete = complete.SceneObject;
        UiRect validated = UiKit.Box(open, "Validated").At(UiAnchor.TopLeft, 0f, 0f, Inner, 36f);
        panel._imageValidated = validated.SceneObject;
        UiKit.Shape(validated, UiShapes.Ticked, UiStyle.Good, "Mark").At(UiAnchor.MiddleLeft, 0f, 0f, 32f, 32f);
        UiKit
            .Text(validated, UiStyle.Plain, "", UiStyle.Good)
            .At(UiAnchor.MiddleLeft, 46f, 0f, Inner - 46f, 36f)
            .WithText("CHAMPIONSHIP_VALIDATED");
        UiKit.Text(open, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, -42f, Inner, 28f).WithText("CHAMPIONSHIP_FORALLSTARS");
        panel._rewardItem1 = RaceDescription.Reward(open).At(UiAnchor.TopLeft, 0f, -Rewards, Inner / 2f - 8f, RaceDescription.RewardHeight);
        panel._rewardItem2 = RaceDescription
            .Reward(open)
            .At(UiAnchor.TopRight, 0f, -Rewards, Inner / 2f - 8f, RaceDescription.RewardHeight);
        panel._rewardscroll = RaceDescription.Scroller(open, -Rewards, Inner, out panel._rewardsContent);
        UiKit
            .Paragraph(open, UiStyle.Small, UiStyle.Muted, UiAnchor.BottomLeft)
            .At(UiAnchor.BottomLeft, 0f, 0f, Inner, 92f)
            .WithText("CHAMPIONSHIP_CHOOSE");
        UiKit
            .Fit(UiKit.Text(complete, UiStyle.Heading, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, 0f, 0f, Inner, 56f)
            .WithText("CHAMPIONSHIP_ALLSTARS");
        return panel;
    }

    private static UIChampionshipPanelPvP AddPvP(Image ground)
    {
        UiRect box = UiKit.Box(ground, "Against others").Fill(Edge, Edge, Edge, Lower + 128f);
        UiRect main = UiKit.Box(box, "Rewards").At(UiAnchor.TopLeft, 0f, 0f, Inner, 120f);
        var panel = box.SceneObject.AddComponent<UIChampionshipPanelPvP>();
        panel._panelMain = main.SceneObject;
        panel._textLocBestRewards = UiKit
            .Text(main, UiStyle.Small, "", UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, 0f, Inner, 34f)
            .WithText("CHAMPIONSHIP_BESTREWARDS");
        panel._textLocMyRewards = UiKit
            .Text(main, UiStyle.Small, "", UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, 0f, Inner, 34f)
            .WithText("CHAMPIONSHIP_MYREWARDS");
        panel._rewardscroll = RaceDescription.Scroller(main, -40f, Inner, out GridLayoutGroupDynamic? rewards);
        panel._rewardsContent = rewards!;
        UiKit.Paragraph(main, UiStyle.Small, UiStyle.Muted).At(UiAnchor.TopLeft, 0f, -132f, Inner, 96f).WithText("CHAMPIONSHIP_DRIVE");
        panel._textMustUnlockZone = UiKit
            .Paragraph(box, UiStyle.Plain, UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, 0f, Inner, 80f)
            .WithText("CHAMPIONSHIP_LOCKEDPART")
            .SceneObject;
        return panel;
    }

    private static RectTranslator Slide(Image ground, string name, out UiRect box)
    {
        box = UiKit.Box(ground, name).At(UiAnchor.BottomLeft, Edge, Edge, Inner, 160f);
        return Slide(box);
    }

    /// <summary>Adds an animation that moves the box down and off the screen.</summary>
    private static RectTranslator Slide(UiRect box)
    {
        var slide = box.SceneObject.AddComponent<RectTranslator>();
        slide._rect = box;
        slide._totalTime = 0.25f;
        slide._endRelativePosition = new Vector3(0f, -500f, 0f);
        slide._audioOnPlay = MenuSounds.Of(UISoundManager.UISoundAction.SlideOut);
        slide._audioOnPlayBack = MenuSounds.Of(UISoundManager.UISoundAction.SlideIn);
        return slide;
    }
}
