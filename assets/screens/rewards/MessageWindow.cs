using Rewards;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>The window for rewards in the menu, on the world map and after a race.</summary>
internal sealed class MessageWindow : IScreenTexts, IStartManagers
{
    private const float Edge = 56f;
    private const float LineHeight = 84f;
    private const float SlideInset = 10f;
    private const int Lines = 3;

    public static GameText[] Texts =>
        [
            new("REWARD_DAILY", "Daily reward", "Récompense du jour", "Tagesbelohnung", "Recompensa diaria", "Ricompensa del giorno"),
            new(
                "REWARD_FINAL",
                "%%championshipName%% is over",
                "%%championshipName%% est terminé",
                "%%championshipName%% ist zu Ende",
                "%%championshipName%% ha terminado",
                "%%championshipName%% è finito"
            ),
            new("REWARD_CHAMPIONSHIP", "Championship", "Championnat", "Meisterschaft", "Campeonato", "Campionato"),
            new("REWARD_COMPLETE", "All complete!", "Tout est terminé !", "Alles geschafft!", "¡Todo completado!", "Tutto completato!"),
            new(
                "REWARD_CHALLENGE",
                "You vs %%opponentNickname%%",
                "Vous contre %%opponentNickname%%",
                "Du gegen %%opponentNickname%%",
                "Tú contra %%opponentNickname%%",
                "Tu contro %%opponentNickname%%"
            ),
            new("REWARD_SOCIAL", "Thank you!", "Merci !", "Danke!", "¡Gracias!", "Grazie!"),
            new(
                "REWARD_LOYALTY",
                "Welcome back!",
                "Heureux de vous revoir",
                "Schön, dass du wieder da bist",
                "Qué bien verte de nuevo",
                "Bello rivederti"
            ),
            new("REWARD_LEAGUE", "Your league", "Votre ligue", "Deine Liga", "Tu liga", "La tua lega"),
            new("REWARD_WON", "You won", "Vous avez gagné", "Du hast gewonnen", "Has ganado", "Hai vinto"),
            new("REWARD_LOST", "You lost", "Vous avez perdu", "Du hast verloren", "Has perdido", "Hai perso"),
            new(
                "REWARD_GAP",
                "Gap %%challengeTimeGap%%",
                "Écart %%challengeTimeGap%%",
                "Abstand %%challengeTimeGap%%",
                "Diferencia %%challengeTimeGap%%",
                "Distacco %%challengeTimeGap%%"
            ),
            new(
                "REWARD_RANK",
                "%%currentChampionshipRank%% place",
                "%%currentChampionshipRank%% place",
                "%%currentChampionshipRank%% Platz",
                "%%currentChampionshipRank%% puesto",
                "%%currentChampionshipRank%% posto"
            ),
            new("REWARD_DETAILS", "Event by event", "Par épreuve", "Nach Rennen", "Por prueba", "Per evento"),
        ];

    private static readonly (RewardDeliveryType Type, string Title)[] _titles =
    [
        (RewardDeliveryType.Daily, "REWARD_DAILY"),
        (RewardDeliveryType.Final, "REWARD_FINAL"),
        (RewardDeliveryType.Complete, "REWARD_COMPLETE"),
        (RewardDeliveryType.Challenge, "REWARD_CHALLENGE"),
        (RewardDeliveryType.Social, "REWARD_SOCIAL"),
        (RewardDeliveryType.LoyaltyProgram, "REWARD_LOYALTY"),
        (RewardDeliveryType.League, "REWARD_LEAGUE"),
    ];

    public static void AddTo(StartParts start) => Add(start.Screen("Reward messages", ScreenOrders.Messages));

    public static void Add(Component popups)
    {
        UiRect place = UiKit.Box(popups, "Messages").Fill();
        var manager = place.SceneObject.AddComponent<RewardMessageManager>();
        manager._commonRewardUITemplate = Make(place).AsTemplate();
        manager._collectibleRewardUITemplate = MakeCollecting(place).AsTemplate();
    }

    /// <summary>Creates the template of the animation that moves collected rewards to the header. Only the moving amounts are visible.</summary>
    private static CollectibleRewardAnimationUI MakeCollecting(UiRect place)
    {
        var collecting = UiKit.Box(place, "Collected").SceneObject.AddComponent<CollectibleRewardAnimationUI>();
        Label amount = UiKit
            .Text(collecting, UiStyle.Heading, "", Color.Clear, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 0f, 300f, 60f);
        var counter = amount.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = amount;
        collecting._rewardCounterAnimationTemplate = amount
            .AddTransfer(counter, TextCounterTransfertAnimation.Mode.FixedIncrements)
            .AsTemplate();
        collecting._animationsParentCanvas = place.GetComponentInParent<Canvas>(includeInactive: true)!;
        return collecting;
    }

    private static RewardMessageUI Make(Component parent)
    {
        UiRect root = UiKit.Box(parent, "Message").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var window = root.SceneObject.AddComponent<RewardMessageUI>();
        var frame = new WindowFrame(window, "");
        var panel = (UiRect)frame.Title.Transform.Parent!;
        window._window = panel;
        window._sizeWithPictures = new Vector2(UiStyle.WindowWidth, UiStyle.WindowHeight);
        window._singleLineSize = new Vector2(UiStyle.DialogWidth, 440f);
        window._lineHeight = LineHeight;
        window._rewardDiapos = AddSlides(panel);
        window._titles = Of<LocalizedRichText>(_titles.Select(title => (title.Type, AddTitle(panel, title.Title))));
        window._contentAnchor = UiKit.Box(frame.Content, "Content").FillsHeight();
        window._buttonNext = frame.AddAnswer(window.Next, isMain: true).WithText("COMMON_NEXT");
        ClipPlayer start = window._punchAnim = panel.SceneObject.AddComponent<ClipPlayer>();
        start._playsAutomatically = false;
        start.Clip = new ClipBuilder("Punch", panel).Change(
            panel,
            Animated.LocalScale,
            new Vector3(0.96f, 0.96f, 1f),
            Vector3.One,
            0.25f,
            Ease.OutBack
        );
        window._footerAnchor = UiKit.Box(panel, "Footer").At(UiAnchor.BottomLeft, Edge, Edge, 640f, UiStyle.ButtonHeight);

        // The window activates its direct children, so the templates are deeper in the hierarchy.
        UiRect store = UiKit.Box(root, "Store").Fill();
        CompleteRewardContent amounts = AddAmounts<CompleteRewardContent>(store, "Amounts");
        window._contentTemplates = Of<IRewardContent>(
            _titles
                .Select(title => (title.Type, (IRewardContent)amounts))
                .Append((RewardDeliveryType.Daily, AddDay(store)))
                .Append((RewardDeliveryType.Challenge, AddChallenge(store)))
                .Append((RewardDeliveryType.Social, AddAmounts<SocialRewardContent>(store, "Thanks")))
        );
        CompleteRewardFooter name = AddFooter<CompleteRewardFooter>(store);
        name._championshipName = FooterText(name);
        // The share button is above the footer's text, where there is free space.
        name._shareButton = UiKit
            .Button(name, "")
            .At(UiAnchor.TopLeft, 0f, UiStyle.ButtonHeight + UiStyle.SmallGap, 560f, UiStyle.ButtonHeight);
        name._shareButton.SceneObject.SetActive(false);
        ChallengeRewardFooter track = AddFooter<ChallengeRewardFooter>(store);
        track._raceName = FooterText(track);
        SocialRewardFooter deed = AddFooter<SocialRewardFooter>(store);
        deed._socialAction = FooterText(deed).Localized();
        window._footerTemplates = Of<IRewardFooter>([
            (RewardDeliveryType.Complete, name),
            (RewardDeliveryType.Final, name),
            (RewardDeliveryType.Challenge, track),
            (RewardDeliveryType.Daily, AddSwitch(store)),
            (RewardDeliveryType.Social, deed),
        ]);
        return window;
    }

    /// <summary>Adds slides behind the window's content. They can be dragged.</summary>
    private static UIRewardDiapos AddSlides(UiRect panel)
    {
        const float width = UiStyle.WindowWidth - 2f * SlideInset;
        const float height = UiStyle.WindowHeight - 2f * SlideInset;
        UiRect root = UiKit.Box(panel, "Slides").Fill(SlideInset, SlideInset, SlideInset, SlideInset);
        root.SiblingIndex = panel.Find("Face")!.SiblingIndex + 1;
        // The slides stay inactive until the page dots are complete.
        root.SceneObject.SetActive(false);
        var slides = root.SceneObject.AddComponent<UIRewardDiapos>();
        UiRect window = UiKit.Box(root, "Pages").At(UiAnchor.MiddleCenter, 0f, 0f, width, height);
        ScrollRectSnap pages = slides._diaposScroll = window.SceneObject.AddComponent<ScrollRectSnap>();
        pages._snapInterval = width;
        pages._nbElement = 0;
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        pages.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, height);
        GridLayoutGroupDynamic cells = slides._diaposContent = pages.Content.SceneObject.AddComponent<GridLayoutGroupDynamic>();
        cells._scrollRect = pages;
        cells._cellSize = new Vector2(width, height);
        cells._contentAlign = ContentAlign.First;
        UiRect template = UiKit.Box(window, "Template").At(UiAnchor.MiddleCenter, 0f, 0f, width, height);
        var slide = template.SceneObject.AddComponent<UIRewardDiapoItem>();
        slide._diapoBackground = UiKit.Box(template, "Land").Fill().CoverImage(ChampionshipSlides.Ratio);
        slide._diapoCars = UiKit.Shape(template, null, Color.White, "Car").At(UiAnchor.BottomRight, -20f, 150f, 520f, 260f);
        UiKit.Shape(template, null, UiStyle.Ink.WithAlpha(0.64f), "Shade").Fill();
        slide._diapoBlazon = UiKit.Shape(template, null, Color.White, "Sign").At(UiAnchor.TopRight, -36f, -28f, 110f, 110f);
        slide._diapoBlazon.KeepsAspectRatio = true;
        slide._diapoCars.KeepsAspectRatio = true;
        template.SceneObject.SetActive(false);
        cells._itemTemplate = template.SceneObject;

        HorizontalLayout dots = UiKit.Row(root, UiStyle.SmallGap, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 14f, width, 16f);
        var count = root.SceneObject.AddComponent<PageCount>();
        count._scrollRectSnap = pages;
        count._panelDot = dots.UiRect;
        count._spriteActive = UiShapes.Disc;
        count._spriteInactive = UiShapes.Ring;
        count._dotTemplate = UiKit.Shape(dots, UiShapes.Ring, UiStyle.Gold, "Dot").Sized(16f, 16f);
        count._dotTemplate.SceneObject.SetActive(false);
        root.SceneObject.SetActive(true);
        return slides;
    }

    private static T?[] Of<T>(IEnumerable<(RewardDeliveryType Type, T Value)> values)
        where T : Component
    {
        var all = new T?[(int)RewardDeliveryType.Count];
        foreach ((RewardDeliveryType type, T value) in values)
            all[(int)type] = value;
        return all;
    }

    private static LocalizedRichText AddTitle(UiRect panel, string text)
    {
        Label title = UiKit
            .Fit(UiKit.Text(panel, UiStyle.WindowTitle, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Edge, -44f, UiStyle.WindowWidth - 2f * Edge, 84f)
            .WithText(text);
        title.SceneObject.SetActive(false);
        return title.GetComponent<LocalizedRichText>()!;
    }

    private static T AddAmounts<T>(UiRect store, string name)
        where T : IChampionshipRewardContent, new()
    {
        UiRect place = UiKit.Box(store, name).Fill();
        T content = place.SceneObject.AddComponent<T>();
        content._lines = AddLines(UiKit.Column(place, UiStyle.Gap, UiAnchor.MiddleCenter).Fill());
        content._scales = [1.5f, 1.25f, 1f];
        return content.AsTemplate();
    }

    private static IChampionshipRewardContent.Line[] AddLines(Component column) =>
        Enumerable
            .Range(0, Lines)
            .Select(_ =>
            {
                UiRect place = UiKit.Box(column, "Line").Sized(height: LineHeight);
                TextCounter counter = Amount(place, UiStyle.WindowTitle).Fill();
                return new IChampionshipRewardContent.Line
                {
                    _transform = place,
                    _counter = counter,
                    _animation = counter.TransfersTo(to: null),
                };
            })
            .ToArray();

    internal static TextCounter Amount(Component parent, TypeStyle style)
    {
        Label label = UiKit.Text(parent, style, "", alignment: UiAnchor.MiddleCenter);
        var counter = label.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = label;
        return counter;
    }

    private static IRewardContent AddDay(UiRect store)
    {
        UiRect place = UiKit.Box(store, "Day").Fill();
        DailyRewardContent day = place.SceneObject.AddComponent<DailyRewardContent>();
        VerticalLayout sum = UiKit.Column(place, UiStyle.Gap, UiAnchor.MiddleCenter).Fill();
        VerticalLayout details = UiKit.Column(place).Fill();
        day._lines = AddLines(sum);
        day._scales = [1.5f, 1.25f, 1f];
        day._normalModePanel = sum.SceneObject;
        day._detailsModePanel = details.SceneObject;
        VerticalLayout rows = details.List();
        day._scrollableList = rows.Transform;
        // Direct children of the content are shown with it. The template must stay hidden, so it has a parent of its own.
        HorizontalLayout row = UiKit.Box(place, "Store").ListRow();
        DailyRewardDetail detail = row.SceneObject.AddComponent<DailyRewardDetail>();
        detail._eventImage = UiKit.Shape(row, null, Color.White, "Event").Sized(UiStyle.RowHeight - 8f, UiStyle.RowHeight - 8f);
        detail._eventImage.KeepsAspectRatio = true;
        detail._eventImage.Enabled = false;
        detail._eventName = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Sized(300f, UiStyle.RowHeight, flexible: 1f);
        detail._rank = UiKit
            .Fit(UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted))
            .Sized(150f, UiStyle.RowHeight)
            .WithText("REWARD_RANK")
            .GetComponent<LocalizedRichText>()!;
        detail._textList = [.. Enumerable.Range(0, Lines).Select(_ => Amount(row, UiStyle.Action).Sized(160f, UiStyle.RowHeight))];
        day._rewardDetailTemplate = detail.AsTemplate();
        return day.AsTemplate();
    }

    private static IRewardContent AddChallenge(UiRect store)
    {
        UiRect place = UiKit.Box(store, "Challenge").Fill();
        ChallengeRewardContent challenge = place.SceneObject.AddComponent<ChallengeRewardContent>();
        VerticalLayout column = UiKit.Column(place, UiStyle.Gap, UiAnchor.MiddleCenter).Fill();
        challenge._winText = Line(UiStyle.Title, UiStyle.Good, 110f).WithText("REWARD_WON").SceneObject;
        challenge._loseText = Line(UiStyle.Title, UiStyle.Muted, 110f).WithText("REWARD_LOST").SceneObject;
        challenge._timeGapText = Line(UiStyle.Heading, UiStyle.Text, 60f).WithText("REWARD_GAP").GetComponent<LocalizedRichText>()!;
        challenge._money = Amount(column, UiStyle.WindowTitle).Sized(height: LineHeight);
        challenge._moneyAnimation = challenge._money.TransfersTo(to: null);
        return challenge.AsTemplate();

        Label Line(TypeStyle style, Color color, float height) =>
            UiKit.Fit(UiKit.Text(column, style, "", color, UiAnchor.MiddleCenter)).Sized(height: height);
    }

    private static T AddFooter<T>(UiRect store)
        where T : IRewardFooter, new()
    {
        return UiKit.Box(store, "Footer").Fill().SceneObject.AddComponent<T>().AsTemplate();
    }

    private static Label FooterText(Component footer) => UiKit.Fit(UiKit.Text(footer, UiStyle.Action, "", UiStyle.Muted)).Fill();

    private static IRewardFooter AddSwitch(UiRect store)
    {
        DailyRewardFooter footer = AddFooter<DailyRewardFooter>(store);
        footer._detailsButton = Add("REWARD_DETAILS");
        footer._backButton = Add("COMMON_BACK");
        footer._backButton.SceneObject.SetActive(false);
        return footer;

        Button Add(string text) =>
            UiKit
                .Button(footer, "")
                .At(UiAnchor.MiddleLeft, 0f, 0f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
                .OnClick(footer.SwitchMode)
                .WithText(text);
    }
}
