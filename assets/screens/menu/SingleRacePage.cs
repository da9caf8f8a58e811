using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page for choosing the circuit and mode of a single race.</summary>
internal sealed class SingleRacePage : IScreenTexts
{
    // Position of the lowest row, and width of a control that takes half a row.
    private const float Bottom = PageBar.Height + 28f;
    private const float HalfWidth = (3f * UiStyle.ButtonWidth + UiStyle.SmallGap) / 2f;

    public static GameText[] Texts =>
        [
            new("MENU_GRAND_PRIX", "Grand prix", "Grand prix", "Grand Prix", "Gran premio", "Gran premio"),
            new("MENU_GRAND_PRIX_QUALIFYING", "GP: qualifying", "GP : qualifs", "GP: Qualifying", "GP: clasificación", "GP: qualifiche"),
            new("MENU_GRAND_PRIX_RACE", "GP: the race", "GP : la course", "GP: das Rennen", "GP: la carrera", "GP: la gara"),
            new(
                "SINGLE_LOCKED",
                "Unlocks in league %%leagueTier%%",
                "S'ouvre en ligue %%leagueTier%%",
                "Öffnet in Liga %%leagueTier%%",
                "Se abre en la liga %%leagueTier%%",
                "Si apre nella lega %%leagueTier%%"
            ),
            new("SINGLE_EASY", "Easy", "Facile", "Leicht", "Fácil", "Facile"),
            new("SINGLE_MEDIUM", "Medium", "Moyen", "Mittel", "Medio", "Medio"),
            new("SINGLE_HARD", "Hard", "Difficile", "Schwer", "Difícil", "Difficile"),
        ];

    /// <summary>Adds the page and returns its rows of controls from top to bottom.</summary>
    /// <param name="picture">Shown until the track's own image is loaded.</param>
    public static Transform[] Add(UIMainMenu menu, Sprite picture)
    {
        UiRect box = UiKit.Box(menu, "Single race").Fill();
        var panel = box.SceneObject.AddComponent<SinglePlayerMenuPanel>();
        Image background = LoadingPictures.Show(box, picture);
        menu._singlePlayerPreviewPanel = panel;
        panel._singleModeEventId = SeriesIds.RaceEvents;
        panel._trackData = TrackPanel.Add(UiKit.Box(box, "Facts").Fill(bottom: 64f, top: -64f), out _);

        // Replace the usual map by one that also shows the start and the direction.
        panel._trackData._trackShapeImage.SceneObject.SetActive(false);
        panel._trackRibbon = UiKit
            .Box(box, "Course")
            .At(UiAnchor.TopRight, -UiStyle.Margin - 20f, -MenuHeader.Height - 104f, 360f, 360f)
            .SceneObject.AddComponent<TrackRibbon>();
        panel._trackRibbon._startColor = UiStyle.Accent;
        panel._trackRibbon._directionColor = UiStyle.Gold;
        panel._trackRibbon.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(5f, -5f);

        HorizontalLayout first = AddRow(box, 2);
        HorizontalLayout kinds = AddRow(box, 1);
        HorizontalLayout row = AddRow(box, 0);
        panel._tracksToggle = first.Steps().Sized(HalfWidth, UiStyle.ButtonHeight);
        panel._tracksToggle._background = background;
        panel._tracksToggle.OnStateChanged.Bind(panel.OnCurrentTrackChanged);
        background.BlocksPointers = true;
        panel._swipeOn = AddSwipe(background, Vector2.Left);
        panel._swipeBack = AddSwipe(background, Vector2.Right);
        AddKinds(kinds, panel);

        panel._playButton = UiKit
            .Button(row, "", isMain: true)
            .Sized(HalfWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnPlayButtonClicked)
            .WithText("MENU_RACE");
        Button grandPrix = UiKit
            .Button(row, "")
            .Sized(HalfWidth, UiStyle.ButtonHeight)
            .OnClick(panel.RaceGrandPrix)
            .WithText("MENU_GRAND_PRIX");
        panel._grandPrix = grandPrix.SceneObject.AddComponent<GrandPrixEntry>();
        panel._grandPrix._button = grandPrix;
        panel._grandPrix._text = grandPrix.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;
        panel._defaultSelectable = panel._playButton.SceneObject;
        AddLock(box, panel);
        // For navigation with keys, each selector is a row of its own, because the left and right keys change its value.
        return [first.Transform, .. kinds.Transform, row.Transform];
    }

    /// <summary>Adds a button at the right end of the lowest row. It opens the menu for the world map and split-screen races.</summary>
    public static void AddMoreRaces(UIMainMenu menu, Action open)
    {
        Transform row = ((SinglePlayerMenuPanel)menu._singlePlayerPreviewPanel!)._playButton.Transform.Parent!;
        UiKit.Button((UiRect)row, "").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(open).WithText("MENUMULTIPLAYER_MORERACES");
    }

    private static DragIntention AddSwipe(Component picture, Vector2 direction)
    {
        var swipe = picture.SceneObject.AddComponent<DragIntention>();
        swipe._dragDirection = direction;
        swipe._dragDirectionTolerance = 35f;
        return swipe;
    }

    private static HorizontalLayout AddRow(Component box, int place) =>
        UiKit
            .Row(box, UiStyle.SmallGap)
            .At(
                UiAnchor.BottomLeft,
                UiStyle.Margin + 20f * place,
                Bottom + place * (UiStyle.ButtonHeight + UiStyle.SmallGap),
                1100f,
                UiStyle.ButtonHeight
            );

    private static void AddKinds(Component row, SinglePlayerMenuPanel panel)
    {
        panel._raceTypeToggle = row.Steps("COMMON_GAME_MODE_RACESTART", "COMMON_GAME_MODE_OVERTAKING", "COMMON_GAME_MODE_QUALIFYING");
        panel._raceTypeToggle.OnStateChanged.Bind(panel.OnCurrentRaceTypeChanged);
        panel._lapNumbers = [1, 2, 3, 5, 8, 10];
        panel._lapsNumberToggle = row.Steps([
            "SINGLE_LAP_CHOICE_1",
            .. Enumerable.Repeat("SINGLE_LAP_CHOICE_X", panel._lapNumbers.Count - 1),
        ]);
        panel._lapsNumberToggle.OnStateChanged.Bind(panel.OnCurrentLapsNumberChanged);
        panel._difficultyToggle = row.Steps("SINGLE_EASY", "SINGLE_MEDIUM", "SINGLE_HARD");
        panel._difficultyToggle.OnStateChanged.Bind(panel.OnCurrentDifficultyChanged);
        HorizontalLayout points = UiKit
            .Row(panel._difficultyToggle, 8f, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, -4f, 8f, 120f, 6f);
        panel._difficultyPoints = points.SceneObject.AddComponent<MultiPointProgressBar>();
        panel._difficultyPoints._currentColor = UiStyle.Accent;
        panel._difficultyPoints._emptyColor = UiStyle.Line;
        for (int i = 0; i < panel._difficultyToggle.States.Count; i++)
        {
            Image point = UiKit.Shape(points, null, UiStyle.Line, "Point").Sized(28f, 6f);
            point.Slant = UiStyle.Slant;
            panel._difficultyPoints._pointImages.Add(point);
        }
    }

    /// <summary>Adds the lock for tracks that aren't available yet, and the name of the league that unlocks them.</summary>
    private static void AddLock(Component box, SinglePlayerMenuPanel panel)
    {
        panel._lockedTrackIcon = UiKit.Shape(box, UiShapes.Lock, UiStyle.Gold, "Lock").At(UiAnchor.MiddleCenter, 300f, 60f, 120f, 120f);
        panel._lockedTrackText = UiKit
            .Text(box, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 300f, -40f, 700f, 56f)
            .WithText("SINGLE_LOCKED")
            .Localized();
    }
}
