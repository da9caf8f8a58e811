using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A grand prix with its circuit on the left and its sessions on the right.</summary>
internal sealed class SeriesPage : IScreenTexts
{
    private const float Bottom = 56f;
    private const float SmallButton = 64f;
    private const float Width = 900f;
    private const float RowHeight = 106f;
    private const float Spacing = 10f;
    private const float BandWidth = 780f;
    private const float HeaderHeight = 104f;
    private const float RowsBottom = Bottom + SmallButton + 20f;
    private const float RowsHeight = 3f * RowHeight + 2f * Spacing;
    private const float PlayWidth = 200f;
    private const float RewardSize = 58f;

    public static GameText[] Texts =>
        [
            new("GPEVENTS_QUALIF_BEST_TITLE", "Qualifying", "Qualifications", "Qualifying", "Clasificación", "Qualifiche"),
            new("GPEVENTS_RACE_BEST_TITLE", "Race", "Course", "Rennen", "Carrera", "Gara"),
            new(
                "GPEVENTS_QUALIF_OBJECTIVE_SUBTITLE",
                "One fast lap decides your grid position.",
                "Un tour rapide décide de votre place sur la grille.",
                "Eine schnelle Runde entscheidet über deinen Startplatz.",
                "Una vuelta rápida decide tu puesto en la parrilla.",
                "Un giro veloce decide il tuo posto in griglia."
            ),
            new(
                "GPEVENTS_RACE_OBJECTIVE_SUBTITLE",
                "Every place you gain earns points.",
                "Chaque place gagnée rapporte des points.",
                "Jeder Platz nach vorn bringt Punkte.",
                "Cada puesto que ganas da puntos.",
                "Ogni posto guadagnato porta punti."
            ),
            new("GPEVENTS_SERIE_OBJECTIF", "Goal:", "Objectif :", "Ziel:", "Objetivo:", "Obiettivo:"),
            new(
                "GP_GRID_REACHED",
                "%%currentRanking%% on the grid",
                "%%currentRanking%% sur la grille",
                "%%currentRanking%% in der Startaufstellung",
                "%%currentRanking%% en la parrilla",
                "%%currentRanking%% in griglia"
            ),
            new(
                "GP_GRID_LIKELY",
                "So far: %%currentRanking%% on the grid",
                "Pour l'instant : %%currentRanking%% sur la grille",
                "Bisher: %%currentRanking%% in der Startaufstellung",
                "Por ahora: %%currentRanking%% en la parrilla",
                "Per ora: %%currentRanking%% in griglia"
            ),
            new(
                "GP_IMPROVE",
                "You can still improve",
                "Vous pouvez encore l'améliorer",
                "Du kannst es noch verbessern",
                "Aún puedes mejorarlo",
                "Puoi ancora migliorarlo"
            ),
            new("GP_SESSION_BEST", Head("Best"), Head("Record"), Head("Bestwert"), Head("Mejor"), Head("Migliore")),
            new("GP_SESSION_GRID", HeadPlace("Grid"), HeadPlace("Grille"), HeadPlace("Start"), HeadPlace("Parrilla"), HeadPlace("Griglia")),
            new("GP_SESSION_PLACE", HeadPlace("Place"), HeadPlace("Place"), HeadPlace("Platz"), HeadPlace("Puesto"), HeadPlace("Posto")),
            new(
                "GP_SESSION_POINTS",
                "%%points%%<sub> pts</sub>",
                "%%points%%<sub> pts</sub>",
                "%%points%%<sub> Pkt</sub>",
                "%%points%%<sub> pts</sub>",
                "%%points%%<sub> pt</sub>"
            ),
            new("GP_SESSION_RACE_START", "Race: start", "Course : départ", "Rennen: Start", "Carrera: salida", "Gara: partenza"),
            new("GP_SESSION_RACE_END", "Race: finish", "Course : final", "Rennen: Finale", "Carrera: final", "Gara: finale"),
            new("GP_SESSION_LAST", "Last", "Dernier", "Zuletzt", "Último", "Ultimo"),
            new("GP_SESSION_START", "Drive", "Courir", "Fahren", "Correr", "Corri"),
            new("GP_SESSION_DONE", "Done", "Couru", "Gefahren", "Corrido", "Corso"),
            new("GP_SESSION_LOCKED", "Locked", "Verrouillé", "Gesperrt", "Bloqueado", "Bloccato"),
            new("GPEVENTS_SERIE_START_BUTTON", "Drive", "Courir", "Fahren", "Correr", "Corri"),
            new("COMMON_CONTINUE", "Continue", "Continuer", "Weiter", "Continuar", "Continua"),
            new(
                "GP_SERIE_LOCKED",
                "%%eventName%% unlocks later",
                "%%eventName%% : plus tard",
                "%%eventName%% kommt später",
                "%%eventName%%: más tarde",
                "%%eventName%%: più tardi"
            ),
            new("GP_SERIE_FREE", "try again", "encore une fois", "noch einmal", "otra vez", "ancora una volta"),
            new(
                "GP_SERIE_PAID",
                "try again for %%price%%",
                "encore une fois pour %%price%%",
                "noch einmal für %%price%%",
                "otra vez por %%price%%",
                "ancora una volta per %%price%%"
            ),
        ];

    /// <summary>Shows the circuit of the grand prix as the page's background.</summary>
    public static TrackPreview AddCircuit(UiRect place, float shade)
    {
        Image picture = UiKit.Shape(place, null, Color.White.WithAlpha(0f), "Circuit").Fill();
        picture.Covers = true;
        var circuit = picture.SceneObject.AddComponent<TrackPreview>();
        circuit._image = picture;
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(shade), "Shade").Fill();
        return circuit;
    }

    public static GPEventUISeriesSubPanel Add(UiRect box)
    {
        UiRect place = UiKit.Box(box, "Series").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUISeriesSubPanel>();
        panel._gpBackgroundImage = AddCircuit(place, 0.42f);
        panel._trackData = TrackPanel.Add(UiKit.Box(place, "Facts").Fill(bottom: 64f, top: -64f), out _);
        panel._trackData._trackShapeImage.At(UiAnchor.TopRight, -UiStyle.Margin - 40f, -MenuHeader.Height - 84f, 290f, 290f);
        // The name of the grand prix replaces that of the circuit.
        panel._gpTitleText = UiKit.Fit(panel._trackData._trackNameText);
        panel._trackData._trackNameText = UiKit.Text(place, UiStyle.Small, "");
        panel._trackData._trackNameText.SceneObject.SetActive(false);

        AddHeader(place, panel);
        VerticalLayout rows = UiKit.Column(place, Spacing).At(UiAnchor.BottomRight, -UiStyle.Margin, RowsBottom, Width, RowsHeight);
        panel._qualifSerie = AddRow(rows, "GPEVENTS_SERIES_TYPE_QUALIF", "GP_SESSION_GRID");
        panel._raceStartSerie = AddRow(rows, "GP_SESSION_RACE_START", "GP_SESSION_PLACE");
        panel._raceEndSerie = AddRow(rows, "GP_SESSION_RACE_END", "GP_SESSION_PLACE");

        HorizontalLayout others = UiKit.Row(place, UiStyle.Gap).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom, Width, SmallButton);
        others.ExpandsWidth = true;
        panel._resetGPButton = UiKit
            .Button(others, "")
            .Sized(height: SmallButton)
            .OnClick(panel.OnResetButtonClicked)
            .WithText("GP_RETRY_ANSWER");
        UiKit.Button(others, "").Sized(height: SmallButton).OnClick(panel.ShowRanks).WithText("GP_TOP_RANKS");
        panel._rewardsButton = UiKit.Button(others, "").Sized(height: SmallButton).OnClick(panel.ShowRewards).WithText("GP_REWARDS");
        panel._objective = AddObjective(place);
        panel._rewardFrieze = RewardBand
            .Add(place, BandWidth, isPressed: true)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 20f, -668f, BandWidth, RewardBand.Height);
        return panel;
    }

    private static string Head(string word) => $"<size=20>{word}</size>%%time%%";

    private static string HeadPlace(string word) => $"<size=20>{word}</size>%%currentRanking%%";

    /// <summary>Adds the season's emblem and name, and the points in the colour of the reached tier.</summary>
    private static void AddHeader(UiRect place, GPEventUISeriesSubPanel panel)
    {
        Image ground = panel._headerBackgroundImage = UiKit
            .Shape(place, null, Color.Clear, "Season")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, RowsBottom + RowsHeight + Spacing, Width, HeaderHeight);
        ground.Covers = true;
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.5f), "Shade").Fill();
        panel._headerTitleImage = UiKit.Shape(ground, null, Color.Clear, "Mark").At(UiAnchor.MiddleLeft, 24f, 0f, 84f, 84f);
        panel._headerTitleImage.KeepsAspectRatio = true;
        panel._seasonName = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "")).Fill(130f, 0f, 300f);
        Image box = UiKit.Panel(ground, Color.Black, UiStyle.Slant, name: "Points").At(UiAnchor.MiddleRight, -22f, 0f, 250f, 64f);
        var points = panel._scoreTier = box.SceneObject.AddComponent<GPEventScoreTierUI>();
        points._currentScoreBackgroundImage = box;
        points._currentScoreValue = UiKit.Fit(UiKit.Text(box, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)).Fill(20f, 0f, 20f);
        points._rewardQualityInfos = new[] { RewardQuality.BRONZE, RewardQuality.SILVER, RewardQuality.GOLD }
            .Select(static quality => new RewardQualityInfo
            {
                _rewardQuality = quality,
                _color = Color.Lerp(GPEventHelper.GetRewardQualityColor(quality), Color.Black, 0.25f),
            })
            .ToList();
    }

    private static GPEventSerieItemPanel AddRow(VerticalLayout rows, string name, string placeText)
    {
        Image row = UiKit.Panel(rows, UiStyle.Ink.WithAlpha(0.74f), UiStyle.Slant, name: name).Sized(Width, RowHeight);
        var session = row.SceneObject.AddComponent<GPEventSerieItemPanel>();
        Image light = UiKit.Shape(row, null, Color.Clear, "Light").At(UiAnchor.MiddleLeft, 20f, 0f, 10f, RowHeight - 20f);
        light.Slant = UiStyle.Slant;
        session._light = light.Colors(UiStyle.Accent, Color.Clear);
        UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).At(UiAnchor.TopLeft, 52f, -12f, 232f, 44f).WithText(name);
        UiRect points = UiKit.Box(row, "Points").At(UiAnchor.BottomLeft, 46f, 10f, 238f, 40f);
        session._actualPoints = UiKit.Text(points, UiStyle.Number, "", UiStyle.Gold).Fill().WithText("GP_SESSION_POINTS").Localized();

        session._bestTimeText = Value("Best", 298f, 128f, "GP_SESSION_BEST");
        session._gridPositionText = Value("Place", 434f, 72f, placeText);
        UiRect last = UiKit.Box(row, "Last").At(UiAnchor.MiddleLeft, 508f, 0f, 86f, 70f);
        UiKit
            .Text(last, new TypeStyle(UiStyle.Strong, 20f), "", UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, -2f, 86f, 30f)
            .WithText("GP_SESSION_LAST");
        session._actualTime = UiKit
            .Fit(UiKit.Text(last, new TypeStyle(UiStyle.Digits, 22f), "", UiStyle.Muted))
            .At(UiAnchor.BottomLeft, 0f, 2f, 86f, 36f);

        session._playButton = UiKit
            .Button(row, "", isMain: true)
            .At(UiAnchor.MiddleRight, -18f, 0f, PlayWidth, RowHeight - 30f)
            .OnClick(session.OnPlaySerieButtonClicked)
            .WithText("GP_SESSION_START");
        session._playButtonText = session._playButton.Localized();
        session._startSessionString = new("GP_SESSION_START");
        session._completedSessionString = new("GP_SESSION_DONE");
        session._lockedSessionString = new("GP_SESSION_LOCKED");
        session._joinString = new("GP_TILE_JOIN");
        session._joinForPriceString = new("GP_JOIN_ANSWER");
        LocalizedString[] usedTexts =
        [
            session._completedSessionString,
            session._lockedSessionString,
            session._joinString,
            session._joinForPriceString,
        ];
        foreach (LocalizedString said in usedTexts)
            UiKit.UsedTextIds.Add(said.Identifier);
        // The row has no space above the button, so the lock covers the button's corner.
        session._lockedPanel = UiKit
            .Shape(row, UiShapes.Lock, UiStyle.Muted, "Locked")
            .At(UiAnchor.TopRight, -14f, 6f, 34f, 34f)
            .SceneObject;

        ButtonClassic reward = UiKit
            .Button(row, "★")
            .At(UiAnchor.MiddleRight, -PlayWidth - 30f, 0f, RewardSize, RewardSize)
            .OnClick(session.OnRewardButtonClicked);
        reward.GetLabel().Fill(-10f, 0f, -10f);
        session._rewardButton = reward;
        Image waits = UiKit.Panel(reward, UiStyle.Gold, UiStyle.Slant, name: "Waits").Fill();
        UiKit.Text(waits, UiStyle.Heading, "★", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        session._rewardAvailableIcon = waits.FadesInAndOut().SceneObject;
        session._rewardTakenIcon = UiKit
            .Shape(reward, UiShapes.Check, UiStyle.Good, "Taken")
            .At(UiAnchor.TopRight, 8f, 8f, 32f, 32f)
            .SceneObject;
        return session;

        LocalizedRichText Value(string part, float x, float width, string text)
        {
            Label label = UiKit
                .Paragraph(row, new TypeStyle(UiStyle.Digits, 26f), UiStyle.Text, UiAnchor.MiddleLeft)
                .At(UiAnchor.MiddleLeft, x, 0f, width, 84f);
            label.SceneObject.Name = part;
            return label.WithText(text).Localized();
        }
    }

    private static GPEventSerieObjectiveUI AddObjective(UiRect place)
    {
        const float width = 480f;
        const float height = 200f;
        UiRect block = UiKit.Box(place, "Objective").At(UiAnchor.BottomLeft, UiStyle.Margin + 20f, 50f, 2f * width, height);
        // The objective, with the player's result beside it.
        VerticalLayout targetColumn = UiKit.Column(block, 4f).At(UiAnchor.TopLeft, 0f, 0f, width, height);
        VerticalLayout resultColumn = UiKit.Column(block, 4f).At(UiAnchor.TopLeft, width + 20f, 0f, width - 160f, height);
        var objective = block.SceneObject.AddComponent<GPEventSerieObjectiveUI>();
        objective._canvasGroup = block.SceneObject.AddComponent<CanvasGroup>();
        objective._completedColor = UiStyle.Good;
        objective._serieObjectiveTitleText = Line(targetColumn, UiStyle.Heading, UiStyle.Gold, 52f);
        objective._serieObjectiveSubTitleLocalizedText = Line(targetColumn, UiStyle.Plain, UiStyle.Text, 38f)
            .WithText("GPEVENTS_QUALIF_OBJECTIVE_SUBTITLE")
            .Localized();
        objective._serieObjectiveBestScoreText = Line(resultColumn, UiStyle.WindowTitle, UiStyle.Text, 66f);
        objective._currentSessionText = Line(targetColumn, UiStyle.Small, UiStyle.Muted, 32f);
        objective._currentSessionPointValueText = Line(resultColumn, UiStyle.Number, UiStyle.Gold, 44f);
        objective._currentSessionObjectiveText = Line(targetColumn, UiStyle.Heading, UiStyle.Text, 52f);
        objective._gridPositionText = Line(targetColumn, UiStyle.Plain, UiStyle.Text, 38f).WithText("GP_GRID_REACHED").Localized();
        objective._estimatedGridPositionText = Line(targetColumn, UiStyle.Plain, UiStyle.Text, 38f).WithText("GP_GRID_LIKELY").Localized();
        objective._serieObjectiveImproveLocalizedText = Line(resultColumn, UiStyle.Small, UiStyle.Muted, 32f)
            .WithText("GP_IMPROVE")
            .Localized();
        objective._reachNextGridPositionText = Line(resultColumn, UiStyle.Small, UiStyle.Gold, 32f);
        string[] usedTexts =
        [
            "GPEVENTS_QUALIF_BEST_TITLE",
            "GPEVENTS_RACE_BEST_TITLE",
            "GPEVENTS_RACE_OBJECTIVE_SUBTITLE",
            "GPEVENTS_SERIE_OBJECTIF",
        ];
        foreach (string said in usedTexts)
            UiKit.UsedTextIds.Add(said);
        return objective;

        static Label Line(VerticalLayout column, TypeStyle style, Color color, float height) =>
            UiKit.Fit(UiKit.Text(column, style, "", color)).Sized(height: height);
    }
}
