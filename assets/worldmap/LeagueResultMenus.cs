/*
 * Builds two screens, one for the end of a league season and one for the end of a competition,
 * together with their texts and push reminders. Build makes both menus and puts their root objects
 * into the bundles whose paths LeagueManager gives. Both start in Open, which adds the background
 * and page frame; then they store their widgets in the menu component's fields and bind its events
 * to switchers. From then on the menu component drives the screen: it raises an event, and the
 * bound switcher shows or hides parts. MakeBanner and AddAmounts serve both screens.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.Notifications;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>The screens with the results of a league's season and its competitions. Rewards fly into the header, so it stays visible.</summary>
internal sealed class LeagueResultMenus : ContentPiece, IScreenTexts
{
    /// <summary>
    /// Also sets the size of the ladder's items, because AddLadder divides it by Levels.
    /// </summary>
    private const float Width = 1776f;
    /// <summary>
    /// Summary and Evolution start this far down plus a gap. Rewards starts at 0, in the ladder's
    /// place, because the ladder is hidden by then.
    /// </summary>
    private const float LadderHeight = 190f;
    private const float BannerHeight = 132f;
    /// <summary>
    /// Width of one column in the summary. Two columns of 860 leave 56 between them in a width of
    /// 1776.
    /// </summary>
    private const float Side = 860f;
    /// <summary>
    /// How many ladder items fit into Width at once. It doesn't limit the number of leagues, since
    /// the list scrolls.
    /// </summary>
    private const int Levels = 8;
    /// <summary>
    /// Reward slots per screen. AddAmounts makes this many, so both menus get arrays of three
    /// groups.
    /// </summary>
    private const int Amounts = 3;

    /// <summary>
    /// Each entry holds a key, then English, French, German, Spanish and Italian in that order. The
    /// names between %% signs are placeholders and have to stay the same in each language. Entries
    /// made with Reminder pass just the end of their key, which is completed there.
    /// </summary>
    public static GameText[] Texts =>
        [
            new("LEAGUE_SEASONEND", "End of season", "Fin de saison", "Saisonende", "Fin de temporada", "Fine stagione"),
            new(
                "LEAGUE_SEASONRANK",
                "%%currentChampionshipRank%% in your league",
                "%%currentChampionshipRank%% de votre ligue",
                "%%currentChampionshipRank%% Platz in deiner Liga",
                "%%currentChampionshipRank%% de tu liga",
                "%%currentChampionshipRank%% nella tua lega"
            ),
            new("LEAGUE_UP", "Promoted!", "Vous montez !", "Du steigst auf!", "¡Asciendes!", "Sali di lega!"),
            new("LEAGUE_DOWN", "Relegated", "Vous descendez", "Du steigst ab", "Desciendes", "Scendi di lega"),
            new(
                "LEAGUE_BRINGS",
                "New league rewards",
                "Primes de votre nouvelle ligue",
                "Deine neue Liga bringt dir",
                "Tu nueva liga te da",
                "La tua nuova lega ti porta"
            ),
            new(
                "LEAGUE_THISSEASON",
                "Points this season",
                "Points de la saison",
                "Punkte der Saison",
                "Puntos de la temporada",
                "Punti della stagione"
            ),
            new("LEAGUE_SEASONBEFORE", "Previous season", "Saison précédente", "Saison davor", "Temporada anterior", "Stagione precedente"),
            new("LEAGUE_LEGENDPOINTS", "Legend points", "Points de légende", "Legendenpunkte", "Puntos de leyenda", "Punti leggenda"),
            new("LEAGUE_EARNED", "Just earned", "Gagnés maintenant", "Neu dazu", "Ganados ahora", "Guadagnati ora"),
            new(
                "LEAGUE_COMPETITIONEND",
                "End of competition",
                "Fin de l'épreuve",
                "Wettbewerb zu Ende",
                "Fin de la prueba",
                "Fine della prova"
            ),
            new(
                "LEAGUE_RANKED",
                "%%currentRanking%%%%details%% place",
                "%%currentRanking%%%%details%% place",
                "%%currentRanking%%%%details%% Platz",
                "%%currentRanking%%%%details%% puesto",
                "%%currentRanking%%%%details%% posto"
            ),
            Reminder(
                "General",
                "Your season in the league ends soon.",
                "Votre saison de ligue se termine bientôt.",
                "Deine Saison in der Liga endet bald.",
                "Tu temporada en la liga acaba pronto.",
                "La tua stagione in lega finisce presto."
            ),
            Reminder(
                "UpCertain",
                "The season ends soon, and the %%nextLeagueName%% league is yours.",
                "La saison se termine bientôt, et la ligue %%nextLeagueName%% est à vous.",
                "Die Saison endet bald, und die Liga %%nextLeagueName%% ist dir sicher.",
                "La temporada acaba pronto y la liga %%nextLeagueName%% es tuya.",
                "La stagione finisce presto e la lega %%nextLeagueName%% è tua."
            ),
            Reminder(
                "Up",
                "The season ends soon. You're on course for promotion to the %%nextLeagueName%% league.",
                "La saison se termine bientôt. Pour l'instant, vous montez en ligue %%nextLeagueName%%.",
                "Die Saison endet bald. Jetzt würdest du in die Liga %%nextLeagueName%% aufsteigen.",
                "La temporada acaba pronto. Ahora ascenderías a la liga %%nextLeagueName%%.",
                "La stagione finisce presto. Ora saliresti nella lega %%nextLeagueName%%."
            ),
            Reminder(
                "UpClose",
                "One more good race, and you're promoted to the %%nextLeagueName%% league.",
                "Encore une bonne course et vous montez en ligue %%nextLeagueName%%.",
                "Noch ein gutes Rennen, und du steigst in die Liga %%nextLeagueName%% auf.",
                "Una buena carrera más y asciendes a la liga %%nextLeagueName%%.",
                "Ancora una bella gara e sali nella lega %%nextLeagueName%%."
            ),
            Reminder(
                "Stay",
                "The season ends soon. You'll stay in the %%leagueName%% league unless you race again.",
                "La saison se termine bientôt. Sans autre course, vous restez en ligue %%leagueName%%.",
                "Die Saison endet bald. Ohne ein weiteres Rennen bleibst du in der Liga %%leagueName%%.",
                "La temporada acaba pronto. Si no corres más, sigues en la liga %%leagueName%%.",
                "La stagione finisce presto. Se non corri ancora, resti nella lega %%leagueName%%."
            ),
            Reminder(
                "DownClose",
                "The season ends soon, and relegation to the %%previousLeagueName%% league is close.",
                "La saison se termine bientôt, et la ligue %%previousLeagueName%% n'est pas loin.",
                "Die Saison endet bald, und die Liga %%previousLeagueName%% ist nah.",
                "La temporada acaba pronto y la liga %%previousLeagueName%% está cerca.",
                "La stagione finisce presto e la lega %%previousLeagueName%% è vicina."
            ),
            Reminder(
                "Down",
                "The season ends soon. One good race keeps you in the %%leagueName%% league.",
                "La saison se termine bientôt. Une bonne course vous maintient en ligue %%leagueName%%.",
                "Die Saison endet bald. Ein gutes Rennen hält dich in der Liga %%leagueName%%.",
                "La temporada acaba pronto. Una buena carrera te mantiene en la liga %%leagueName%%.",
                "La stagione finisce presto. Una bella gara ti tiene nella lega %%leagueName%%."
            ),
            Reminder(
                "DownCertain",
                "The season ends soon, and you're heading down to the %%previousLeagueName%% league. There are still races to win.",
                "La saison se termine bientôt et vous mène en ligue %%previousLeagueName%%. Il reste des courses à gagner.",
                "Die Saison endet bald und führt dich in die Liga %%previousLeagueName%%. Noch kannst du Rennen gewinnen.",
                "La temporada acaba pronto y te lleva a la liga %%previousLeagueName%%. Aún quedan carreras por ganar.",
                "La stagione finisce presto e ti porta nella lega %%previousLeagueName%%. Restano gare da vincere."
            ),
        ];

    /// <summary>Reminders before the end of a season.</summary>
    public static PushContent[] Reminders =>
        LeaguePushHandler
            .Keys.Select(static key => new PushContent
            {
                _pushUID = LeaguePushHandler.GetPushId(key),
                _localizedMessage = new LocalizedString(TextOf(key)),
            })
            .ToArray();

    /// <summary>
    /// Each menu is complete, with its fields set and events bound, before its root object goes
    /// into the bundle.
    /// </summary>
    public override void Build(ContentOutput content)
    {
        content.Bundle(LeagueManager._leagueSeasonEndMenuBundlePath, MakeSeasonEnd(content).SceneObject);
        content.Bundle(LeagueManager._leagueCompetitionEndMenuBundlePath, MakeCompetitionEnd(content).SceneObject);
    }

    /// <summary>
    /// Both sides of a reminder use this key: Reminder defines the text under it, and Reminders
    /// refers to it from the push content. Changing the format here keeps them in step, but
    /// building the key by hand elsewhere would separate a push from its text.
    /// </summary>
    private static string TextOf(string key) => $"PUSH_{LeaguePushHandler.GetPushId(key)}";

    /// <summary>
    /// The outcome is added to "LeagueEndSeason", so "UpClose" becomes the handler key
    /// "LeagueEndSeasonUpClose", and TextOf turns that into a text key through its push ID. For a
    /// push to find its text, the result has to equal one of LeaguePushHandler.Keys.
    /// </summary>
    private static GameText Reminder(string outcome, string english, string french, string german, string spanish, string italian) =>
        new(TextOf($"LeagueEndSeason{outcome}"), english, french, german, spanish, italian);

    /// <summary>
    /// Shared start of both screens. The menu's own rectangle begins below the header, so whatever
    /// is placed inside it later leaves the header free without further offsets. The caller gets
    /// the page frame and adds its content to the frame's Body.
    /// </summary>
    private static PageFrame Open<T>(T menu, ContentOutput content, string title)
        where T : RewardStandaloneMenu
    {
        ((UiRect)menu.Transform).Fill(top: SceneHeader.Height);
        UiRect ground = UiKit.Box(menu, "Ground").Fill();
        // Clips the background to this box, which ends at the header's lower edge, so that larger
        // pictures don't reach into the header.
        ground.SceneObject.AddComponent<RectMask>();
        LeaguePage.AddBackground(ground, content);
        return new PageFrame(menu, title, ground: Ground.Open);
    }

    /// <summary>
    /// The screen has three steps: summary, evolution and rewards. The menu raises one event per
    /// step, and the switchers bound here show the matching panel. The button calls Continue, so
    /// the menu decides which step follows.
    /// </summary>
    private static LeagueSeasonEndMenu MakeSeasonEnd(ContentOutput content)
    {
        LeagueSeasonEndMenu menu = UiKit.Root<LeagueSeasonEndMenu>("Season's end");
        PageFrame page = Open(menu, content, "LEAGUE_SEASONEND");
        page.Action(menu.Continue, isMain: true).WithText("COMMON_NEXT");
        menu._leagueUIDatabase = LeagueEmblems.Database;
        UiRect ladder = UiKit.Box(page.Body, "Ladder").At(UiAnchor.TopLeft, 0f, 0f, Width, LadderHeight);
        AddLadder(menu, ladder);
        // These two panels start below the ladder, which stays visible during both steps.
        UiRect summary = Panel("Summary", LadderHeight + UiStyle.Gap);
        UiRect evolution = Panel("Evolution", LadderHeight + UiStyle.Gap);
        UiRect rewards = Panel("Rewards", 0f);
        var panels = menu.SceneObject.AddComponent<SceneObjectMultiSwitcher>();
        // The position in this array is the number passed to Switch in the bindings below: 0 for
        // the summary, 1 for the evolution, 2 for the rewards. Reordering the array means changing
        // those numbers too.
        panels._objectsToSwitch = [summary.SceneObject, evolution.SceneObject, rewards.SceneObject];
        // The ladder needs a switcher of its own because it is visible in two of the three steps,
        // while the panels replace one another.
        var way = menu.SceneObject.AddComponent<SceneObjectSwitcher>();
        way._onObjects = [ladder.SceneObject];
        way._offObjects = [];
        menu._onShowSeasonSummary.Bind(panels.Switch, 0);
        menu._onShowSeasonSummary.Bind(way.Switch, true);
        // Nothing is bound for the ladder here: it's active from the start and the summary event
        // turns it on as well, so it is still visible when the evolution follows.
        menu._onShowEvolution.Bind(panels.Switch, 1);
        menu._onShowRewards.Bind(panels.Switch, 2);
        // Sets the state before the first event: the summary and the ladder are active, the other
        // two panels aren't. Otherwise the three panels would lie on top of each other until an
        // event arrives.
        foreach (UiRect later in new[] { evolution, rewards })
            later.SceneObject.SetActive(false);
        menu._onShowRewards.Bind(way.Switch, false);
        AddSummary(menu, summary);
        AddEvolution(menu, evolution);
        UiKit
            .Text(rewards, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -60f, Width, 80f)
            .WithText("LEAGUE_BRINGS");
        // The slots are wide because this panel has the full width: three of 380 take 1140 of
        // 1776, plus the gaps between them.
        menu._rewardGroups = AddAmounts(
            UiKit.Row(rewards, 2f * UiStyle.Margin, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -200f, Width, 120f),
            UiStyle.Title,
            380f
        );
        // Each sound gets a source on a box of its own, and the menu holds both through _soundFXs.
        menu._soundFXs._stamp = MenuSounds.AddSource(UiKit.Box(menu, "Stamp"), SoundMixers.Menus, MenuSounds.Stamp);
        menu._soundFXs._fall = MenuSounds.AddSource(UiKit.Box(menu, "Fall"), SoundMixers.Menus, MenuSounds.Fall);
        // A demotion has two listeners: this sound and the headline switch that AddEvolution
        // binds.
        menu._onDemotion.Bind(menu.PlayFallSFX);
        return menu;

        // The panels fill the page's body from the given top down, so they overlap and have to be
        // shown one at a time.
        UiRect Panel(string name, float top) => UiKit.Box(page.Body, name).Fill(top: top);
    }

    /// <summary>Adds a row of leagues and highlights the player's league. After a promotion, that league also shines.</summary>
    private static void AddLadder(LeagueSeasonEndMenu menu, UiRect place)
    {
        // 1776 / 8 = 222 per league. The emblem takes 116 of it, and the halo 1.4 * 116 = 162.4,
        // so a shining league doesn't touch its neighbours.
        const float step = Width / Levels;
        const float emblem = 116f;
        ScrollRectList ladder = menu._leaguesScrollRect = UiKit.ItemList(place, isVertical: false, streams: false).Fill();
        // Players who stay in the top league only see that league, in the centre.
        ladder.Content!.Pivot = new Vector2(0.5f, 0.5f);
        // The parts and switchers below are all inside the template, and their references stay
        // within it. An item made from it can therefore change its own look without the other
        // leagues.
        UiRect template = UiKit.ItemTemplate(ladder, step);
        var item = template.SceneObject.AddComponent<LeagueRewardLevelItem>();
        SceneObject shine = UiKit
            .Shape(template, MapPictures.Halo, UiStyle.Gold, "Shine")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 1.4f * emblem, 1.4f * emblem)
            .SceneObject;
        UiRect box = UiKit.Box(template, "League").At(UiAnchor.MiddleCenter, 0f, 0f, emblem, emblem);
        item._leagueImage = LeaguePage.AddEmblem(box).Fill();
        // Fades the emblem through a canvas group on its box. The halo is beside that box, not in
        // it, so its brightness doesn't depend on this value.
        var lit = template.SceneObject.AddComponent<CanvasGroupAlphaSwitcher>();
        lit._canvasGroup = box.SceneObject.AddComponent<CanvasGroup>();
        lit._onAlphaValue = 1f;
        lit._offAlphaValue = 0.35f;
        // Starts in the unfocused state, as the halo does below, so a league that receives no
        // event looks dim and plain.
        lit._canvasGroup.Alpha = lit._offAlphaValue;
        var shining = template.SceneObject.AddComponent<SceneObjectSwitcher>();
        shining._onObjects = [shine];
        shining._offObjects = [];
        shine.SetActive(false);
        // Focus lights the emblem, and glow adds the halo without touching the emblem. A league
        // that should shine at full brightness therefore needs both events, while unfocus undoes
        // both.
        item._focusEvent.Bind(lit.Switch, true);
        item._glowEvent.Bind(shining.Switch, true);
        item._unfocusEvent.Bind(lit.Switch, false);
        item._unfocusEvent.Bind(shining.Switch, false);
        menu._scrollItemTemplate = item;
    }

    /// <summary>
    /// The left column shows the season's title, the league and the rank; the right one holds the
    /// point counters. The texts start empty or with placeholders, since the menu fills them when
    /// it opens with a season's result.
    /// </summary>
    private static void AddSummary(LeagueSeasonEndMenu menu, UiRect panel)
    {
        Label title = UiKit.Text(panel, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 8f, 0f, Side, 52f);
        // The title component gets the label and the text to write into it, so the label itself is
        // created without a text.
        menu._seasonTitle = title.SceneObject.AddComponent<LeagueSeasonTitle>();
        menu._seasonTitle._titleText = title;
        menu._seasonTitle._seasonLocalizedString = new LocalizedString("LEAGUE_SEASON");
        // The league in which the season was played. The league that follows from the result has
        // its own banner in the evolution panel.
        menu._previousLeagueInfo = MakeBanner(UiKit.Box(panel, "League").At(UiAnchor.TopLeft, 0f, -68f, Side, BannerHeight));
        // The top is at -68 - 132 - 16 = -216, which is 16 below the banner. The localized text is
        // stored rather than the plain label because LEAGUE_SEASONRANK has a placeholder for the
        // rank.
        menu._rankText = UiKit
            .Fit(UiKit.Text(panel, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, 8f, -68f - BannerHeight - 16f, Side, 80f)
            .WithText("LEAGUE_SEASONRANK")
            .Localized();

        // The height is reserved for four rows with their gaps, matching the four counters below.
        // Another counter needs a larger factor.
        VerticalLayout legend = UiKit.Column(panel).At(UiAnchor.TopRight, 0f, -68f, Side, 4f * (UiStyle.FactHeight + UiStyle.SmallGap));
        // The group is the whole column, so switching it off hides all four counters, the points
        // of this season included.
        menu._legendGroup = legend.SceneObject;
        // The four counters have the same icon, so their labels are what tells them apart.
        menu._leaguePoints = legend.Counter(Consumable.CupPoint, "LEAGUE_THISSEASON");
        menu._previousSeasonPoints = legend.Counter(Consumable.CupPoint, "LEAGUE_SEASONBEFORE");
        menu._earnedLegendPoints = legend.Counter(Consumable.CupPoint, "LEAGUE_EARNED");
        menu._leagueLegendPoints = legend.Counter(Consumable.CupPoint, "LEAGUE_LEGENDPOINTS");
    }

    /// <summary>
    /// Tells the player about a change of league: a headline for the direction, and below it a
    /// banner with the league that follows.
    /// </summary>
    private static void AddEvolution(LeagueSeasonEndMenu menu, UiRect panel)
    {
        Label up = Headline("LEAGUE_UP", UiStyle.Good);
        Label down = Headline("LEAGUE_DOWN", UiStyle.AccentBright);
        var headline = panel.SceneObject.AddComponent<SceneObjectSwitcher>();
        // Both headlines have the same place, so one switcher handles the pair and turns one off
        // as it turns the other on. Promotion passes true, demotion false.
        headline._onObjects = [up.SceneObject];
        headline._offObjects = [down.SceneObject];
        menu._onPromotion.Bind(headline.Switch, true);
        menu._onDemotion.Bind(headline.Switch, false);
        // The headline is 112 high, so a top of -128 leaves 16 between it and the banner.
        menu._currentLeagueInfo = MakeBanner(UiKit.Box(panel, "New league").At(UiAnchor.TopCenter, 0f, -128f, Side, BannerHeight));

        Label Headline(string text, Color color) =>
            UiKit.Text(panel, UiStyle.Title, "", color, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, 0f, Width, 112f).WithText(text);
    }

    /// <summary>Shows a league in one line, without its rewards.</summary>
    private static UILeagueInfo MakeBanner(UiRect banner, float emblem = 100f, bool hasGround = true)
    {
        // This component is given its image and text here, and the menu later tells it which
        // league to show.
        var info = banner.SceneObject.AddComponent<UILeagueInfo>();
        info._leagueDatabase = LeagueEmblems.Database;
        // Without a ground, _backgroundImage stays unset. The competition's card uses this, since
        // it already has a panel behind the banner.
        if (hasGround)
            info._backgroundImage = LeaguePage.AddCardBackground(banner);
        info._leagueImage = LeaguePage.AddEmblem(banner).At(UiAnchor.MiddleLeft, hasGround ? 24f : 0f, 0f, emblem, emblem);
        // The text begins to the right of the emblem. With a ground, the emblem spans 24 to 124
        // and the text starts at 100 + 52 = 152. Without one and with an emblem of 72, the text
        // starts at 72 + 20 = 92.
        info._leagueText = UiKit
            .Fit(UiKit.Text(banner, UiStyle.WindowTitle, ""))
            .Fill(emblem + (hasGround ? 52f : 20f), 0f, 24f)
            .Localized();
        return info;
    }

    /// <summary>
    /// Makes the slots in which a menu shows its rewards. Each group ties together the object to
    /// show or hide, the counter for its amount and the animation that moves it. The closing
    /// ToArray matters: Select is lazy, and without it the widgets would be created anew at each
    /// enumeration.
    /// </summary>
    private static RewardStandaloneMenu.RewardUIGroup[] AddAmounts(Component row, TypeStyle style, float width) =>
        Enumerable
            .Range(0, Amounts)
            .Select(_ =>
            {
                TextCounter amount = MessageWindow.Amount(row, style).Sized(width, 100f);
                return new RewardStandaloneMenu.RewardUIGroup
                {
                    _groupObject = amount.SceneObject,
                    _counter = amount,
                    _animation = amount.TransfersTo(to: null),
                };
            })
            .ToArray();

    /// <summary>
    /// The left part shows the podium as a camera picture, and a card on the right shows the
    /// result. The podium loads its cars later, so a spinner takes its place until then.
    /// </summary>
    private static LeagueCompetitionEndMenu MakeCompetitionEnd(ContentOutput content)
    {
        const float side = 560f;
        // The card has a margin of 32 on both sides, which leaves 560 - 64 = 496 for its content.
        const float inner = side - 2f * 32f;
        LeagueCompetitionEndMenu menu = UiKit.Root<LeagueCompetitionEndMenu>("Competition's end");
        PageFrame page = Open(menu, content, "LEAGUE_COMPETITIONEND");
        page.Action(menu.Skip, isMain: true).WithText("COMMON_NEXT");
        menu._nextRewardOnAnimFinished = true;
        // Leaves the card's width and a gap free on the right.
        UiRect window = UiKit.Box(page.Body, "Window").Fill(right: side + UiStyle.Gap);
        UiRect view = UiKit.Box(window, "View").Fill();
        view.SceneObject.AddComponent<RawImage>();
        menu._podiumImage = view.SceneObject.AddComponent<PostEffectImage>();
        // The podium is a 3D scene below the menu's own object. The player sees it through its
        // camera, whose picture fills the view.
        var stage = menu.SceneObject.AddComponent<MenuStage>();
        stage._stage = menu.SceneObject.Child("Podium", new Vector3(0f, -400f, 0f));
        menu._podiumView = PodiumStage.Add(stage._stage, content);
        // Switched off after PodiumStage.Add has filled it. MenuStage keeps the reference through
        // which the stage can be turned on again.
        stage._stage.SetActive(false);
        // Has to follow PodiumStage.Add, which creates the camera's owner.
        menu._podiumImage._camera = menu._podiumView._viewCamera;
        // Hidden until the cars are loaded.
        view.SceneObject.SetActive(false);
        // Swaps the view and the spinner once the racers are loaded. The switcher is on the
        // window, which stays active, not on the view that it turns on.
        var shown = window.SceneObject.AddComponent<SceneObjectSwitcher>();
        shown._onObjects = [view.SceneObject];
        shown._offObjects = [UiKit.Spinner(window, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).SceneObject];
        menu._podiumView._onRacersLoaded.Bind(shown.Switch, true);

        Image card = UiKit.Panel(page.Body, UiStyle.Panel, name: "Result");
        // The anchors lie on the right edge from bottom to top, so the card takes the body's full
        // height. With the pivot on the right, its width of 560 extends to the left and stays
        // inside the page.
        card.UiRect.Pivot = new Vector2(1f, 0.5f);
        card.UiRect.Set(new Vector2(1f, 0f), Vector2.One, Vector2.Zero, new Vector2(side, 0f));
        menu._competitionImage = UiKit.Shape(card, MapPictures.Championship, Color.White, "Sign").At(UiAnchor.TopLeft, 32f, -24f, 80f, 80f);
        // The sign ends at 32 + 80 = 112 and the text starts at 128. Its width of 496 - 96 = 400
        // ends at 528, which keeps the margin of 32 on the right.
        menu._competitionText = UiKit
            .Fit(UiKit.Paragraph(card, UiStyle.Action, alignment: UiAnchor.MiddleLeft))
            .At(UiAnchor.TopLeft, 128f, -20f, inner - 96f, 88f)
            .WithText("LEAGUE_EVENTFINISHED")
            .Localized();
        // From here the rows are placed by hand: the rank ends at 224, the points at 300 and the
        // league at 392. The amounts are tied to the bottom edge and take 104 from there, so the
        // card needs a height of at least 496 to keep them apart.
        menu._rank = UiKit
            .Fit(UiKit.Text(card, UiStyle.Title, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, 32f, -120f, inner, 104f)
            .WithText("LEAGUE_RANKED");
        menu._deltaLeaguePoints = UiKit.Text(card, UiStyle.WindowTitle, "").At(UiAnchor.TopLeft, 32f, -228f, inner, 72f);
        menu._deltaPointsColorSwitcher = menu._deltaLeaguePoints.SceneObject.AddComponent<ValueComparisonTextColorSwitcher>();
        menu._deltaPointsColorSwitcher._text = menu._deltaLeaguePoints;
        // The switcher picks a colour by its position here, so the order matters. Good and
        // AccentBright are also the colours of the promotion and relegation headlines.
        menu._deltaPointsColorSwitcher._colors = [UiStyle.Good, UiStyle.AccentBright, UiStyle.Muted];
        menu._currentLeagueInfos = MakeBanner(
            UiKit.Box(card, "League").At(UiAnchor.TopLeft, 32f, -312f, inner, 80f),
            emblem: 72f,
            hasGround: false
        );
        menu._rewardGroups = AddAmounts(
            UiKit.Row(card, UiStyle.Gap, UiAnchor.MiddleLeft).At(UiAnchor.BottomLeft, 32f, 24f, inner, 80f),
            UiStyle.WindowTitle,
            200f
        );
        return menu;
    }
}
