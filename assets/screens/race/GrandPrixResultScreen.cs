using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The result of a grand prix session: times, points and the player's grid position.</summary>
internal sealed class GrandPrixResultScreen : IScreenTexts
{
    private const float Left = 96f;
    private const float Width = 860f;
    private const float PointsTop = -804f;

    public static GameText[] Texts =>
        [
            new("GP_GOAL", "Goal", "Objectif", "Ziel", "Objetivo", "Obiettivo"),
            new("GP_OWN_BEST", "Best", "Record", "Bestzeit", "Récord", "Record"),
            new(
                "GP_QUALIFYING_DONE",
                "Qualifying finished",
                "Qualifications terminées",
                "Qualifying beendet",
                "Clasificación terminada",
                "Qualifiche concluse"
            ),
            new("GP_QUALIFYING_FAILED", "No time set", "Aucun temps", "Keine Zeit gefahren", "Sin tiempo", "Nessun tempo"),
            new("GP_RACE_DONE", "Race finished", "Course terminée", "Rennen beendet", "Carrera terminada", "Gara conclusa"),
            new("GP_RACE_FAILED", "Retired", "Abandon", "Ausgeschieden", "Abandono", "Ritirato"),
            new(
                "GP_NO_FINISH",
                "You only score points if you finish. Your earlier results still count.",
                "Seule l'arrivée rapporte des points. Vos résultats précédents comptent toujours.",
                "Punkte gibt es erst im Ziel. Was du vorher erreicht hast, zählt weiter.",
                "Solo se ganan puntos al llegar a la meta. Lo que lograste antes sigue contando.",
                "Solo il traguardo porta punti. I risultati di prima valgono ancora."
            ),
            new(
                "GP_BEST_TIME",
                "Your best: %%time%%",
                "Votre record : %%time%%",
                "Deine Bestzeit: %%time%%",
                "Tu mejor tiempo: %%time%%",
                "Il tuo record: %%time%%"
            ),
            new("GP_SECTOR", "Sector %%count%%", "Secteur %%count%%", "Sektor %%count%%", "Sector %%count%%", "Settore %%count%%"),
            new(
                "GP_GRID_PLACE",
                "You start the race in %%currentRanking%% place",
                "Vous partirez à la %%currentRanking%% place",
                "Du startest vom %%currentRanking%% Platz",
                "Saldrás desde el %%currentRanking%% puesto",
                "Partirai dal %%currentRanking%% posto"
            ),
            new(
                "GP_NEXT_PLACE",
                "%%time%% to gain a place",
                "%%time%% pour une place de mieux",
                "%%time%% für einen Platz besser",
                "%%time%% para un puesto mejor",
                "%%time%% per un posto in più"
            ),
            new(
                "GP_TIME_POINTS",
                "Time: %%points%% points",
                "Temps : %%points%% points",
                "Zeit: %%points%% Punkte",
                "Tiempo: %%points%% puntos",
                "Tempo: %%points%% punti"
            ),
            new(
                "GP_PLACE_POINTS",
                "Position: %%points%% points",
                "Place : %%points%% points",
                "Platz: %%points%% Punkte",
                "Puesto: %%points%% puntos",
                "Posto: %%points%% punti"
            ),
            new(
                "GP_NEXT_START",
                "The final laps start in this order",
                "Les derniers tours partent de ce classement",
                "Die letzten Runden beginnen in dieser Reihenfolge",
                "Las últimas vueltas empiezan en este orden",
                "Gli ultimi giri iniziano in quest'ordine"
            ),
            new(
                "GP_EVENT_POINTS",
                "Points in this grand prix",
                "Points dans ce grand prix",
                "Punkte in diesem Grand Prix",
                "Puntos en este gran premio",
                "Punti in questo gran premio"
            ),
            new("GP_POINTS", "%%points%%", "%%points%%", "%%points%%", "%%points%%", "%%points%%"),
            new("GP_CONTINUE", "Continue", "Continuer", "Weiter", "Continuar", "Continua"),
        ];

    /// <summary>Creates an inactive template that races clone.</summary>
    public static SceneObject Make(SceneObject holder)
    {
        Canvas screen = UiKit.Screen("GrandPrixEnd", order: 1);
        screen.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var display = screen.SceneObject.AddComponent<KivoRaceModeUI>();
        var panel = UiKit.Box(screen, "Panel").Fill().SceneObject.AddComponent<GrandPrixEndRacePanel>();
        display._endRacePanel = panel;
        panel._attemptQualificationSucceedLocalizedString = new LocalizedString("GP_QUALIFYING_DONE");
        panel._attemptQualificationFailedLocalizedString = new LocalizedString("GP_QUALIFYING_FAILED");
        panel._attemptRaceSucceedLocalizedString = new LocalizedString("GP_RACE_DONE");
        panel._attemptRaceFailedLocalizedString = new LocalizedString("GP_RACE_FAILED");
        panel._qualificationResultPanel = Qualification(panel, display);
        panel._grandPrixEndRaceResultPanel = Race(panel, display);
        return screen.SceneObject;
    }

    private static GrandPrixEndRaceResultPanelQualif Qualification(Component screen, KivoRaceModeUI display)
    {
        var panel = Frame<GrandPrixEndRaceResultPanelQualif>(screen, display, "Qualification");
        UiRect result = UiKit.Box(panel, "Result").Fill();
        panel._qualifContainer = result.SceneObject;
        panel._racerTimeText = Digits(result, 84f).At(UiAnchor.TopLeft, Left, -222f, 480f, 96f);
        panel._bestTimeText = Line(panel, "GP_BEST_TIME", -318f, UiStyle.Muted);
        UiKit.Text(result, UiStyle.Small, "", UiStyle.Gold).At(UiAnchor.TopLeft, Left + 500f, -222f, 160f, 36f).WithText("GP_GOAL");
        panel._objectiveTimeText = Digits(result, 40f).At(UiAnchor.TopLeft, Left + 500f, -256f, 200f, 52f);
        panel._gapTimeText = Digits(result, 40f).At(UiAnchor.TopLeft, Left + 690f, -256f, 200f, 52f);
        panel._didNotFinishLocalizedString = new LocalizedString("RACE_END_DID_NOT_FINISH");
        panel._neutralValueColor = UiStyle.Text;
        panel._betterValueColor = UiStyle.Ink;
        panel._worseValueColor = UiStyle.Text;
        panel._neutralValueColorBackground = UiStyle.Raised;
        panel._betterValueColorBackground = UiStyle.Good;
        panel._worseValueColorBackground = UiStyle.Accent;
        AddSectors(panel, result);
        panel._positionQualifText = UiKit
            .Text(result, UiStyle.Heading, "", UiStyle.Text)
            .At(UiAnchor.TopLeft, Left, -560f, Width, 56f)
            .WithText("GP_GRID_PLACE")
            .Localized();
        panel._nextPositionTimeQualifText = Line(result, "GP_NEXT_PLACE", -620f, UiStyle.Muted);
        panel._timeRewardPointsText = Line(panel, "GP_TIME_POINTS", -700f, UiStyle.Text);
        return panel;
    }

    /// <summary>Adds the sector times, and the animations that show one sector after another.</summary>
    private static void AddSectors(GrandPrixEndRaceResultPanelQualif panel, Component result)
    {
        const int count = 3;
        const float width = Width / count;
        var clips = panel.SceneObject.AddComponent<ClipPlayer>();
        clips._playsAutomatically = false;
        string[] names = [panel._sector1DisplayAnimationName, panel._sector2DisplayAnimationName, panel._sector3DisplayAnimationName];
        for (int i = 0; i < count; i++)
        {
            UiRect sector = UiKit.Box(result, $"Sector {i + 1}").At(UiAnchor.TopLeft, Left + i * width, -390f, width - 18f, 130f);
            sector.SceneObject.AddComponent<CanvasGroup>();
            panel._sectorLabels.Add(
                UiKit
                    .Text(sector, UiStyle.Small, "", UiStyle.Muted)
                    .At(UiAnchor.TopLeft, 8f, 0f, width, 36f)
                    .WithText("GP_SECTOR")
                    .Localized()
            );
            Image ground = UiKit
                .Panel(sector, UiStyle.Raised, UiStyle.Slant, name: "Time")
                .At(UiAnchor.TopLeft, 0f, -42f, width - 18f, 66f);
            panel._playerResults._sectorBackgrounds.Add(ground);
            panel._playerResults._sectorTimes.Add(
                UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 38f), "", alignment: UiAnchor.MiddleCenter).Fill()
            );
            clips._clips.Add(new ClipBuilder(names[i], panel).Fade(sector, 0f, 1f, 0.3f).At(0.35f).Call(panel.CallNextStep, i + 1));
        }
    }

    private static GrandPrixEndRaceResultPanelRace Race(Component screen, KivoRaceModeUI display)
    {
        var panel = Frame<GrandPrixEndRaceResultPanelRace>(screen, display, "Race");
        UiRect result = UiKit.Box(panel, "Result").Fill();
        panel._raceContainer = result.SceneObject;
        panel._rankText = Digits(result, 84f).At(UiAnchor.TopLeft, Left, -222f, 230f, 96f);
        UiKit.Text(result, UiStyle.Small, "", UiStyle.Gold).At(UiAnchor.TopLeft, Left + 250f, -222f, 160f, 36f).WithText("GP_GOAL");
        panel._objectiveText = Digits(result, 40f).At(UiAnchor.TopLeft, Left + 250f, -256f, 160f, 52f);
        panel._actualTimeText = Digits(panel, 56f).At(UiAnchor.TopLeft, Left + 500f, -232f, 360f, 72f);
        panel._bestTimeText = Line(panel, "GP_BEST_TIME", -318f, UiStyle.Muted);
        UiRect board = UiKit.Box(panel, "Board").At(UiAnchor.TopLeft, Left, -368f, Width, 314f);
        panel._leaderboardPart = board.SceneObject;
        panel._leaderboard = ResultScreen.FillBoard(board, 40f);
        panel._timeRewardPointsText = Line(panel, "GP_TIME_POINTS", -716f, UiStyle.Text);
        panel._positionRewardPointsText = Line(result, "GP_PLACE_POINTS", -716f, UiStyle.Text, Left + Width / 2f);
        panel._nextRaceStartPositionText = Line(result, "GP_NEXT_START", -762f, UiStyle.Muted).SceneObject;
        return panel;
    }

    /// <summary>Adds the name of the grand prix, the points and the buttons. All sessions have these in common.</summary>
    private static T Frame<T>(Component screen, KivoRaceModeUI display, string name)
        where T : GrandPrixEndRaceResultPanel, new()
    {
        UiRect root = UiKit.Box(screen, name).Fill();
        ResultScreen.ShadeSide(root, 1160f);
        var panel = root.SceneObject.AddComponent<T>();
        var header = UiKit.Box(root, "Header").Fill().SceneObject.AddComponent<GrandPrixEndRaceResultHeader>();
        panel._header = header;
        header._flagImage = UiKit.Shape(header, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopLeft, Left, -78f, 60f, 40f);
        header._title = UiKit
            .Fit(UiKit.Text(header, UiStyle.WindowTitle, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Left + 84f, -60f, 760f, 76f);
        header._serieResult = UiKit
            .Text(header, UiStyle.Heading, "")
            .At(UiAnchor.TopLeft, Left, -142f, Width, 56f)
            .WithText("GP_RACE_DONE")
            .Localized();

        panel._dnfText = UiKit
            .Paragraph(root, UiStyle.Heading, UiStyle.Muted)
            .At(UiAnchor.TopLeft, Left, -232f, Width, 160f)
            .WithText("GP_NO_FINISH")
            .SceneObject;
        panel._rewardFrieze = RewardBand.Add(root, Width).At(UiAnchor.TopLeft, Left, PointsTop, Width, RewardBand.Height);
        panel._soundIncrementPoint = MenuSounds.AddSource(UiKit.Box(root, "Counting"), SoundMixers.Menus, MenuSounds.Rattle);
        panel._soundIncrementPoint._loops = true;
        panel._quitButton = UiKit
            .Button(root, "", isMain: true)
            .At(UiAnchor.BottomLeft, Left, 44f, 400f, UiStyle.ButtonHeight)
            .OnClick(display.OnQuitButtonPressed)
            .WithText("GP_CONTINUE")
            .PressedByBackKey();
        panel._quitButtonText = panel._quitButton.GetComponentInChildren<LocalizedRichText>(includeInactive: true);
        panel._quitButton.SceneObject.AddComponent<FocusKeeper>()._main = panel._quitButton;
        panel._retryButton = UiKit
            .Button(root, "")
            .At(UiAnchor.BottomLeft, Left + 424f, 44f, 400f, UiStyle.ButtonHeight)
            .OnClick(display.OnRetryButtonPressed)
            .WithText("RACE_END_AGAIN");
        panel._validateString = new LocalizedString("GP_CONTINUE");
        panel._mainMenuString = new LocalizedString("PAUSE_MAIN_MENU");
        root.SceneObject.SetActive(false);
        return panel;
    }

    private static LocalizedRichText Line(Component parent, string text, float y, Color color, float x = Left) =>
        UiKit
            .Fit(UiKit.Text(parent, UiStyle.Plain, "", color))
            .At(UiAnchor.TopLeft, x, y, Left + Width - x, 44f)
            .WithText(text)
            .Localized();

    private static Label Digits(Component parent, float size, UiAnchor alignment = UiAnchor.MiddleLeft) =>
        UiKit.Text(parent, new TypeStyle(UiStyle.Digits, size), "", alignment: alignment);
}
