using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>All seasons of grands prix side by side.</summary>
internal sealed class SeasonsPage : IScreenTexts
{
    private const float CardWidth = 424f;
    private const float CardHeight = 736f;
    private const float PictureHeight = 180f;
    private const float Edge = 24f;
    private const float BoardHeight = 186f;
    private const float Bottom = PageBar.Height + 28f;

    public static GameText[] Texts =>
        [
            new("GP_SEASONS", "Seasons", "Saisons", "Saisons", "Temporadas", "Stagioni"),
            new("GP_SEASON_ENTER", "Enter", "Entrer", "Einsteigen", "Entrar", "Entra"),
            new("GP_SEASON_RESUME", "Continue", "Continuer", "Weiterfahren", "Continuar", "Continua"),
            new("GP_SEASON_SOON", "Coming soon", "Bientôt", "Demnächst", "Próximamente", "In arrivo"),
            new("GP_SEASON_LATER", "Announced", "Annoncée", "Angekündigt", "Anunciada", "Annunciata"),
            new("GP_SEASON_OVER", "Finished", "Terminée", "Beendet", "Terminada", "Conclusa"),
            new("GP_SEASON_GRANDS_PRIX", "grands prix", "grands prix", "Grands Prix", "grandes premios", "gran premi"),
            new("GP_SEASON_DRIVEN", "Raced", "Courus", "Gefahren", "Corridos", "Corsi"),
            new("GP_SEASON_RANK", "Rank", "Rang", "Rang", "Puesto", "Posto"),
            new(
                "GP_SEASON_LOCKED",
                "For drivers in league %%leagueTier%% or above",
                "Pour les joueurs à partir de la ligue %%leagueTier%%",
                "Für Spieler ab Liga %%leagueTier%%",
                "Para jugadores a partir de la liga %%leagueTier%%",
                "Per chi è almeno in lega %%leagueTier%%"
            ),
            new(
                "GP_SEASON_ELITE",
                "For drivers who have reached elite tier %%leagueTier%%",
                "Pour les joueurs ayant atteint l'élite %%leagueTier%%",
                "Für Spieler, die in Elite %%leagueTier%% waren",
                "Para jugadores que llegaron a la élite %%leagueTier%%",
                "Per chi è stato in élite %%leagueTier%%"
            ),
            new(
                "GP_SEASON_MISSIONS",
                "Esports missions to go: %%count%%",
                "Missions e-sport manquantes : %%count%%",
                "Fehlende E-Sport-Missionen:\u00A0%%count%%",
                "Misiones de e-sport pendientes: %%count%%",
                "Missioni e-sport mancanti: %%count%%"
            ),
            new(
                "GP_SEASON_QUALIFIED",
                "You've qualified!",
                "Vous êtes qualifié !",
                "Du bist qualifiziert!",
                "¡Te has clasificado!",
                "Ti sei qualificato!"
            ),
            new(
                "GP_SEASON_STRENGTH",
                "Recommended rating: %%value%%",
                "Performance conseillée : %%value%%",
                "Empfohlene Stärke: %%value%%",
                "Rendimiento recomendado: %%value%%",
                "Prestazioni consigliate: %%value%%"
            ),
            new(
                "GP_SEASON_STRENGTH_MORE",
                "Faster cars are limited to this: skill decides.",
                "Les voitures plus rapides sont bridées : c'est le pilotage qui décide.",
                "Stärkere Autos werden darauf gedrosselt: Hier entscheidet das Fahren.",
                "Los coches más rápidos se limitan: decide el pilotaje.",
                "Le auto più veloci vengono limitate: conta la guida."
            ),
            new("GP_SEASON_HOW", "How?", "Comment ?", "Wie?", "¿Cómo?", "Come?"),
        ];

    public static GPEventUISeasonOverviewSubPanel Add(UiRect box, ContentOutput content)
    {
        UiRect place = UiKit.Box(box, "Seasons").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUISeasonOverviewSubPanel>();
        UiKit
            .Shape(place, null, UiStyle.Accent, "Mark")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 30f, 10f, 60f)
            .Slant = UiStyle.Slant;
        UiKit
            .Text(place, new TypeStyle(UiStyle.Display, 56f), "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 42f, -MenuHeader.Height - 26f, 900f, 70f)
            .WithText("GP_SEASONS");
        panel._noSeason = UiKit
            .Text(place, UiStyle.Heading, "", UiStyle.Muted)
            .At(UiAnchor.MiddleLeft, UiStyle.Margin + 30f, 0f, 1100f, 60f)
            .WithText("GP_NO_SEASON")
            .SceneObject;
        panel._noSeason.SetActive(false);
        ScrollView view = UiKit
            .RowList(place, out HorizontalLayout row, UiStyle.Gap)
            .Fill(UiStyle.Margin, Bottom, UiStyle.Margin, MenuHeader.Height + 106f);
        view.SceneObject.Name = "Row";
        panel._seasonOverviewItemRoot = row;
        panel._seasonOverviewItemTemplate = MakeCard(row, content).AsTemplate();
        return panel;
    }

    /// <summary>Adds the indicator that blocks input while the player's progress in a season is loading.</summary>
    public static GPEventUIGetProfilesSubPanel AddWait(UiRect box)
    {
        UiRect place = UiKit.Box(box, "Wait").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUIGetProfilesSubPanel>();
        Image blocker = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.4f), "Blocker").Fill();
        blocker.BlocksPointers = true;
        UiKit.Spinner(blocker, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 96f, 96f);
        panel._loadingPreventer = blocker.SceneObject;
        panel._loadingPreventer.SetActive(false);
        return panel;
    }

    /// <summary>Adds the missions that are required for the season.</summary>
    private static void AddMissions(GPEventUISeasonOverviewItem card, Image ground)
    {
        const float size = 60f;
        card._missionConditionHeader = UiKit
            .Paragraph(ground, UiStyle.Plain, UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopLeft, Edge, -PictureHeight - 90f, CardWidth - 2f * Edge, 84f)
            .WithText("GP_SEASON_MISSIONS")
            .Localized();
        card._conditionHeaderInProgressText = new("GP_SEASON_MISSIONS");
        card._conditionHeaderCompletedText = new("GP_SEASON_QUALIFIED");
        UiKit.UsedTextIds.Add("GP_SEASON_QUALIFIED");
        HorizontalLayout row = UiKit
            .Row(ground, UiStyle.SmallGap, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopLeft, Edge, -PictureHeight - 190f, CardWidth - 2f * Edge, size);
        card._missionConditionRoot = row.Transform;
        UiRect place = UiKit.Box(row, "Mission").Sized(size, size);
        var mission = place.SceneObject.AddComponent<KivoUIMissionConditionItem>();
        mission._trophySprite = UiKit.Shape(place, UiShapes.Ring, UiStyle.Gold, "Done").At(UiAnchor.MiddleCenter, 0f, 0f, size, size);
        mission._rectTransform = mission._trophySprite.UiRect;
        mission._missionConditionLocked = UiShapes.Ring;
        mission._missionConditionUnlocked = UiShapes.Disc;
        mission._sizeWhenLocked = 0.7f * size;
        mission._sizeWhenUnlocked = 0.9f * size;
        card._missionConditionTemplate = place.AsTemplate().SceneObject;
        card._findOutMoreButton = UiKit
            .Button(ground, "")
            .At(UiAnchor.TopCenter, 0f, -PictureHeight - 276f, 220f, 56f)
            .OnClick(card.OnFindOutMoreButtonClicked)
            .WithText("GP_SEASON_HOW");
    }

    private static GPEventUISeasonOverviewItem MakeCard(HorizontalLayout row, ContentOutput content)
    {
        EventColorPalette palette = content.Data<EventColorPalette>("Seasons' colours", static colors =>
        {
            colors._liveEventColor = UiStyle.Accent;
            colors._openEventColor = UiStyle.Sky;
            colors._lackSeasonPass = UiStyle.Line;
            colors._ownSeasonPass = UiStyle.Gold;
        });
        GPEventUISeasonOverviewItem card = MakeCard(row, palette, CardWidth, CardHeight, out Image ground);
        // The leaderboard is below the player's standing.
        card._leaderboardUI = GrandPrixBoards.Small(
            UiKit.Column(ground).At(UiAnchor.TopLeft, Edge - 6f, -PictureHeight - 184f, CardWidth - 2f * Edge + 12f, BoardHeight)
        );
        AddMissions(card, ground);
        // Before a season begins, its card shows the recommended rating of the cars instead of ranks.
        UiRect strength = UiKit.Box(ground, "Strength").At(UiAnchor.TopLeft, Edge, -PictureHeight - 134f, CardWidth - 2f * Edge, 140f);
        card._recommendedPIContainer = strength.SceneObject;
        card._recommendedPIText = UiKit
            .Fit(UiKit.Text(strength, UiStyle.Plain, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, 0f, 0f, CardWidth - 2f * Edge, 42f)
            .WithText("GP_SEASON_STRENGTH")
            .Localized();
        card._recommendedPIExplanationText = UiKit
            .Paragraph(strength, UiStyle.Small, UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, -48f, CardWidth - 2f * Edge, 90f)
            .WithText("GP_SEASON_STRENGTH_MORE")
            .Localized();
        return card;
    }

    /// <summary>Creates the season's card at the start of the row of grands prix. It shows the season pass instead of the best players.</summary>
    public static GPEventUISeasonOverviewItem MakeHead(HorizontalLayout row, EventColorPalette palette, float height)
    {
        const float width = 340f;
        const float inside = width - 2f * Edge;
        GPEventUISeasonOverviewItem card = MakeCard(row, palette, width, height, out Image ground);
        // The image is small enough to end above the countdown, which needs the full width.
        card._titleImage!.At(UiAnchor.TopLeft, Edge - 6f, -6f, 124f, 124f);
        UiRect way = UiKit.Box(ground, "Way in").AsTemplate();
        card._actionButton.Transform.SetParent(way, keepWorldPlace: false);
        ((UiRect)card._standingsButton!.Transform.Parent!).At(UiAnchor.BottomCenter, 0f, Edge, inside, 124f);
        card._standingsButton.At(UiAnchor.TopCenter, 0f, 0f, inside, 56f);
        card._rewardButton!.At(UiAnchor.BottomCenter, 0f, 0f, inside, 56f);

        UiRect pass = UiKit.Box(ground, "Pass").At(UiAnchor.BottomCenter, 0f, Edge + 136f, inside, 126f);
        card._seasonPassContainer = pass.SceneObject;
        card._endRewardFactorText = UiKit
            .Paragraph(pass, UiStyle.Small, UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, 0f, inside, 64f)
            .WithText("GP_PASS_END")
            .Localized();
        card._seasonPassButton = UiKit
            .Button(pass, "")
            .At(UiAnchor.BottomCenter, 0f, 0f, inside, 56f)
            .OnClick(card.OnSeasonPassButtonClick)
            .WithText("GP_RETRY_SEE_PASS");
        return card;
    }

    private static GPEventUISeasonOverviewItem MakeCard(
        HorizontalLayout row,
        EventColorPalette palette,
        float width,
        float height,
        out Image face
    )
    {
        Image ground = face = UiKit.Panel(row, UiStyle.Panel, throwsShadow: true, name: "Season").Sized(width, height);
        var card = ground.SceneObject.AddComponent<GPEventUISeasonOverviewItem>();
        card._eventColorPalette = palette;
        card._backgroundImage = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopLeft, 0f, 0f, width, PictureHeight);
        card._backgroundImage.Covers = true;
        // Keeps the countdown readable on bright images.
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.62f), "Time").At(UiAnchor.TopLeft, 0f, 46f - PictureHeight, width, 46f);
        card._titleImage = Mark("Mark");
        card._teasingTitleImage = Mark("Hint");
        card._rewardsImage = UiKit.Shape(ground, null, Color.White, "Prizes").At(UiAnchor.TopRight, -Edge, -16f, 112f, 112f);
        card._loader = UiKit
            .Spinner(UiKit.Box(ground, "Wait").At(UiAnchor.TopCenter, 0f, -PictureHeight / 2f + 36f, 72f, 72f), UiStyle.Muted)
            .Fill()
            .SceneObject;

        card._contentTitle = Line(UiStyle.Heading, -PictureHeight - 12f, 52f, UiStyle.Text);
        card._date = Line(UiStyle.Small, -PictureHeight - 62f, 32f, UiStyle.Muted);
        card._roundsText = Line(UiStyle.Plain, -PictureHeight - 96f, 38f, UiStyle.Text);
        card._rankText = Line(UiStyle.Plain, -PictureHeight - 134f, 42f, UiStyle.Text)
            .At(UiAnchor.TopLeft, Edge, -PictureHeight - 134f, 0.4f * width, 42f);
        card._pointsLocalizedText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -Edge, -PictureHeight - 134f, 0.45f * width, 42f)
            .WithText("BOARD_POINTS")
            .Localized();
        // A note on the season's rewards, shown until the player has a rank.
        UiRect about = UiKit.Box(ground, "About").At(UiAnchor.TopLeft, Edge, -PictureHeight - 134f, width - 2f * Edge, 42f);
        card._descriptionContainer = about.SceneObject;
        card._descriptionTitleText = UiKit.Fit(UiKit.Text(about, UiStyle.Plain, "")).Fill();
        // The season's countdown, also used on the season's own page.
        card._remainingTime = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .WithShadow()
            .At(UiAnchor.TopRight, -Edge, 42f - PictureHeight, width - 2f * Edge, 40f)
            .WithText("GP_ENDS")
            .Localized();
        card._endsIn = new("GP_ENDS");
        card._beginsIn = new("GP_STARTS");
        UiKit.UsedTextIds.Add("GP_STARTS");

        // The shade of a locked season starts below its name, dates and number of races.
        const float head = PictureHeight + 136f;
        Image shade = UiKit
            .Shape(ground, null, UiStyle.Ink.WithAlpha(0.9f), "Locked")
            .At(UiAnchor.TopLeft, 0f, -head, width, height - head - UiStyle.ButtonHeight - 2f * Edge);
        UiKit.Shape(shade, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.TopCenter, 0f, -40f, 56f, 56f);
        card._leagueLockText = UiKit
            .Paragraph(shade, UiStyle.Plain, UiStyle.Text, UiAnchor.TopCenter)
            .Fill(Edge, 0f, Edge, 116f)
            .WithText("GP_SEASON_LOCKED")
            .Localized();
        card._leagueLockScreen = shade.SceneObject;
        card._leagueLockScreen.SetActive(false);
        card._leagueLockedText = new("GP_SEASON_LOCKED");
        card._eliteLockText = new("GP_SEASON_ELITE");
        card._missionLockText = new("GP_SEASON_MISSIONS");

        UiRect looks = UiKit.Box(ground, "Looks").At(UiAnchor.BottomCenter, 0f, UiStyle.ButtonHeight + Edge + 12f, width - 2f * Edge, 56f);
        card._standingsButton = UiKit
            .Button(looks, "")
            .At(UiAnchor.MiddleLeft, 0f, 0f, 0.5f * width - Edge - 6f, 56f)
            .OnClick(card.OnStandingsClick)
            .WithText("GP_TOP_RANKS");
        card._rewardButton = UiKit
            .Button(looks, "")
            .At(UiAnchor.MiddleRight, 0f, 0f, 0.5f * width - Edge - 6f, 56f)
            .OnClick(card.OnRewardButtonClick)
            .WithText("GP_REWARDS");
        foreach (Button button in new[] { card._standingsButton, card._rewardButton })
            UiKit.Fit(button.GetLabel()).FontSize = 24f;

        card._actionButton = UiKit
            .Button(ground, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, Edge, width - 2f * Edge, UiStyle.ButtonHeight)
            .WithText("GP_SEASON_ENTER");
        card._actionButton.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        card._actionButtonLocalizedString = card._actionButton.Localized();
        card._joinButtonString = new("GP_SEASON_ENTER");
        card._resumeButtonString = new("GP_SEASON_RESUME");
        card._comingSoonButtonString = new("GP_SEASON_SOON");
        card._teasingButtonString = new("GP_SEASON_LATER");
        card._finishedButtonString = new("GP_SEASON_OVER");
        card._nbRounds = new("GP_SEASON_GRANDS_PRIX");
        card._roundsProgressionText = new("GP_SEASON_DRIVEN");
        card._rankLocalizedString = new("GP_SEASON_RANK");
        LocalizedString[] usedTexts =
        [
            card._eliteLockText,
            card._resumeButtonString,
            card._comingSoonButtonString,
            card._teasingButtonString,
            card._finishedButtonString,
            card._nbRounds,
            card._roundsProgressionText,
            card._rankLocalizedString,
        ];
        foreach (LocalizedString said in usedTexts)
            UiKit.UsedTextIds.Add(said.Identifier);
        return card;

        Image Mark(string name) => UiKit.Shape(ground, null, Color.White, name).At(UiAnchor.TopLeft, Edge - 6f, -14f, 150f, 150f);

        Label Line(TypeStyle style, float y, float height, Color color) =>
            UiKit.Fit(UiKit.Text(ground, style, "", color)).At(UiAnchor.TopLeft, Edge, y, width - 2f * Edge, height);
    }
}
