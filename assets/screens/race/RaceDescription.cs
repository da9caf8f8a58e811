using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The world map's information about a race, with a gauge for its difficulty.</summary>
internal sealed class RaceDescription : IScreenTexts
{
    public const float Width = 820f;
    public const float Height = 760f;

    internal const float RewardHeight = 60f;
    private const float Edge = 48f;
    private const float Inner = Width - 2f * Edge;
    private const int Levels = 3;

    public static GameText[] Texts =>
        [
            new("GAMEMODE_DUEL", "Duel", "Duel", "Duell", "Duelo", "Duello"),
            new("CARDEALER_CATEGORY", "Class", "Classe", "Klasse", "Clase", "Classe"),
            new("CARDEALER_CATEGORIES", "Classes", "Classes", "Klassen", "Clases", "Classi"),
            new("MAP_RACE_BEST_TIME", "Best time", "Meilleur temps", "Bestzeit", "Mejor tiempo", "Miglior tempo"),
            new("MAP_RACE_REWARDS", "Rewards", "Récompenses", "Belohnungen", "Recompensas", "Ricompense"),
            new("MAP_RACE_DIFFICULTY", "Difficulty", "Difficulté", "Schwierigkeit", "Dificultad", "Difficoltà"),
            new(
                "MAP_RACE_SUGGESTED",
                "Recommended rating",
                "Performance conseillée",
                "Empfohlene Stärke",
                "Rendimiento recomendado",
                "Prestazioni consigliate"
            ),
            new(
                "CHAMPIONSHIP_ICONBEGININ",
                "Starts in %%date%%",
                "Commence dans %%date%%",
                "Beginnt in %%date%%",
                "Empieza en %%date%%",
                "Inizia tra %%date%%"
            ),
            new(
                "CHAMPIONSHIP_ICONFINISHIN",
                "Ends in %%date%%",
                "Se termine dans %%date%%",
                "Endet in %%date%%",
                "Termina en %%date%%",
                "Finisce tra %%date%%"
            ),
            new("CHAMPIONSHIP_ICONFINISHED", "Ended", "Terminé", "Vorbei", "Terminado", "Finito"),
            new("CHAMPIONSHIP_DATEMOREYEAR", "more than a year", "plus d'un an", "über einem Jahr", "más de un año", "più di un anno"),
            new("CHAMPIONSHIP_DATEMONTHS", "%%count%% months", "%%count%% mois", "%%count%% Monaten", "%%count%% meses", "%%count%% mesi"),
            new("CHAMPIONSHIP_DATEDAY", "%%count%% day", "%%count%% jour", "%%count%% Tag", "%%count%% día", "%%count%% giorno"),
            new("CHAMPIONSHIP_DATEDAYS", "%%count%% days", "%%count%% jours", "%%count%% Tagen", "%%count%% días", "%%count%% giorni"),
            new("CHAMPIONSHIP_DATEHOUR", "%%count%% hour", "%%count%% heure", "%%count%% Stunde", "%%count%% hora", "%%count%% ora"),
            new("CHAMPIONSHIP_DATEHOURS", "%%count%% hours", "%%count%% heures", "%%count%% Stunden", "%%count%% horas", "%%count%% ore"),
            new(
                "CHAMPIONSHIP_DATEMINUTE",
                "%%count%% minute",
                "%%count%% minute",
                "%%count%% Minute",
                "%%count%% minuto",
                "%%count%% minuto"
            ),
            new(
                "CHAMPIONSHIP_DATEMINUTES",
                "%%count%% minutes",
                "%%count%% minutes",
                "%%count%% Minuten",
                "%%count%% minutos",
                "%%count%% minuti"
            ),
            new(
                "CHAMPIONSHIP_DATESECOND",
                "%%count%% second",
                "%%count%% seconde",
                "%%count%% Sekunde",
                "%%count%% segundo",
                "%%count%% secondo"
            ),
            new(
                "CHAMPIONSHIP_DATESECONDS",
                "%%count%% seconds",
                "%%count%% secondes",
                "%%count%% Sekunden",
                "%%count%% segundos",
                "%%count%% secondi"
            ),
        ];

    public static UIRacePanel Add(Component parent)
    {
        Image ground = UiKit
            .Panel(parent, UiStyle.Panel, throwsShadow: true, name: "Race")
            .At(UiAnchor.MiddleCenter, 0f, 0f, Width, Height);
        var panel = ground.SceneObject.AddComponent<UIRacePanel>();
        panel._textRaceName = UiKit.Fit(UiKit.Text(ground, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, Edge, -36f, Inner, 72f);
        panel._imageRaceMode = UiKit.Shape(ground, null, UiStyle.Gold, "Mode").At(UiAnchor.TopLeft, Edge, -128f, 64f, 64f);
        panel._textRaceMode = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Edge + 84f, -128f, 300f, 64f);
        panel._imageChrono = UiKit.Shape(ground, UiShapes.Ring, UiStyle.Muted, "Clock").At(UiAnchor.TopRight, -Edge, -144f, 32f, 32f);
        panel._textRemainingTime = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -Edge - 44f, -128f, 300f, 64f);
        panel._imageChampionshipClass = UiKit.Shape(ground, null, Color.White, "Class").At(UiAnchor.TopLeft, Edge, -212f, 64f, 64f);
        panel._textChampionshipClass = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.TopLeft, Edge + 84f, -212f, 400f, 64f);
        panel._timeAttackSubPanel = TimeAttack(ground);
        panel._checkpointSubPanel = Rewards<UIRaceSubPanel>(ground, "Checkpoint", 0f);
        panel._challengeSubPanel = Rewards<UIRaceSubPanel>(ground, "Challenge", 0f);
        return panel;
    }

    /// <summary>Adds the gauge below the panel's rewards.</summary>
    public static UIIpDifficultyGauge AddGauge(UIRacePanel panel)
    {
        const float width = 150f;
        UiRect root = UiKit.Box(panel, "Difficulty").At(UiAnchor.BottomLeft, Edge, 16f, Inner, 100f);
        var gauge = root.SceneObject.AddComponent<UIIpDifficultyGauge>();
        UiKit.Text(root, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, 0f, 300f, 34f).WithText("MAP_RACE_DIFFICULTY");
        for (int i = 0; i < Levels; i++)
        {
            Image row = UiKit.Shape(root, null, UiStyle.Line, $"Level {i + 1}").At(UiAnchor.BottomLeft, i * (width + 10f), 14f, width, 30f);
            row.Slant = UiStyle.Slant;
            gauge._rowList.Add(row);
        }
        gauge._textDifficulty = UiKit
            .Fit(UiKit.Text(root, UiStyle.Action, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -240f, 0f, 240f, 34f);
        // The recommended performance index stays visible while the gauge is hidden, so it has an object of its own.
        UiRect suggested = UiKit.Box(panel, "Suggested index").At(UiAnchor.BottomRight, -Edge, 16f, 220f, 100f);
        UiKit
            .Text(suggested, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 0f, 220f, 34f)
            .WithText("MAP_RACE_SUGGESTED");
        gauge._textChampionshipIp = UiKit
            .Text(suggested, UiStyle.Number, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, 0f, 8f, 220f, 44f);
        return gauge;
    }

    private static UITimeAttackSubPanel TimeAttack(Component ground)
    {
        UITimeAttackSubPanel panel = Rewards<UITimeAttackSubPanel>(ground, "Time attack", 60f);
        UiKit.Text(panel, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, 0f, 300f, 60f).WithText("MAP_RACE_BEST_TIME");
        panel._textBestTime = UiKit
            .Text(panel, UiStyle.Number, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 0f, 380f, 60f);
        return panel;
    }

    private static T Rewards<T>(Component ground, string name, float down)
        where T : UIRaceSubPanel, new()
    {
        UiRect root = UiKit.Box(ground, name).At(UiAnchor.TopLeft, Edge, -300f, Inner, 300f);
        var panel = root.SceneObject.AddComponent<T>();
        panel._textRewards = UiKit
            .Text(root, UiStyle.Plain, "", UiStyle.Muted)
            .At(UiAnchor.TopLeft, 0f, -down, 300f, 50f)
            .WithText("MAP_RACE_REWARDS");
        panel._rewardItem1 = Reward(root).At(UiAnchor.TopLeft, 0f, -down - 50f, Inner / 2f - 8f, RewardHeight);
        panel._rewardItem2 = Reward(root).At(UiAnchor.TopRight, 0f, -down - 50f, Inner / 2f - 8f, RewardHeight);
        panel._rewardscroll = Scroller(root, -down - 50f, Inner, out panel._rewardsContent);
        return panel;
    }

    internal static UIRewardItem Reward(Component parent)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Raised, UiStyle.Slant, name: "Reward");
        var item = ground.SceneObject.AddComponent<UIRewardItem>();
        Label text = UiKit.Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)).Fill(20f, right: 20f);
        item._rewardGroups.Add(new UIRewardItem.RewardTextGroup { _text = text });
        return item;
    }

    /// <summary>Adds a scroller that snaps to each reward.</summary>
    internal static ScrollRectSnap Scroller(Component parent, float y, float room, out GridLayoutGroupDynamic? rewards)
    {
        float width = room / 3f;
        // The scroller positions its pages from the centre, so its box needs a centred pivot.
        UiRect window = UiKit.Box(UiKit.Box(parent, "Rewards").At(UiAnchor.TopLeft, 0f, y, room, RewardHeight), "Pages").Fill();
        var pages = window.SceneObject.AddComponent<ScrollRectSnap>();
        pages._snapInterval = width;
        pages._nbElement = 0;
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        pages.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, RewardHeight);
        rewards = pages.Content.SceneObject.AddComponent<GridLayoutGroupDynamic>();
        rewards._scrollRect = pages;
        rewards._cellSize = new Vector2(width, RewardHeight);
        rewards._contentAlign = ContentAlign.First;
        UiRect template = UiKit.Box(window, "Template").At(UiAnchor.MiddleCenter, 0f, 0f, width, RewardHeight);
        var item = Reward(template).Fill(8f, right: 8f);
        var cell = template.SceneObject.AddComponent<UIRewardItem>();
        cell._rewardGroups = item._rewardGroups;
        EngineObject.DestroyNow(item);
        template.SceneObject.SetActive(false);
        rewards._itemTemplate = template.SceneObject;
        return pages;
    }
}
