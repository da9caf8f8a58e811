using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;
using NewThings = Zorvik.UI.LevelUpNewStuffPanel.BuildingCategoryGroupParameters;
using Step = Zorvik.UI.LevelUpMessage.LevelUpUIState;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>Shows a new level, and then the kinds of rewards that levels bring. Each step has an animator of its own.</summary>
internal sealed class LevelUpScreen : ContentPiece, IStartManagers, IScreenTexts
{
    // Durations after which the steps continue by themselves.
    private const float LevelSeconds = 3f;
    private const float UnlocksSeconds = 6f;

    private const float PanelWidth = 960f;
    private const float RowHeight = 92f;

    private static readonly NewThings[] _unlocks =
    [
        new() { _localizedCategoryName = "LEVELUP_MONEY", _categorySprite = UiShapes.Disc },
        new() { _localizedCategoryName = "LEVELUP_PARTS", _categorySprite = UiShapes.Round },
        new() { _localizedCategoryName = "LEVELUP_PAINT", _categorySprite = UiShapes.Ring },
    ];

    public static GameText[] Texts =>
        [
            new("LEVELUP_REACHED", "New level", "Nouveau niveau", "Neues Level", "Nuevo nivel", "Nuovo livello"),
            new("LEVELUP_BRINGS", "Level rewards", "Les niveaux apportent", "Das bringen Level", "Los niveles traen", "I livelli portano"),
            new("LEVELUP_MONEY", "Always: money", "Toujours de l'argent", "Immer Geld", "Siempre dinero", "Sempre denaro"),
            new("LEVELUP_PARTS", "Often: parts", "Souvent des pièces", "Oft Teile", "A menudo piezas", "Spesso pezzi"),
            new(
                "LEVELUP_PAINT",
                "Sometimes: a sticker or a livery",
                "Parfois un autocollant ou une livrée",
                "Manchmal ein Aufkleber oder eine Lackierung",
                "A veces una pegatina o una decoración",
                "A volte un adesivo o una livrea"
            ),
            new("LEVELUP_GOLD", "Your reward", "Votre récompense", "Deine Belohnung", "Tu recompensa", "La tua ricompensa"),
        ];

    public static void AddTo(StartParts start)
    {
        var levels = UiKit.Box(start.Screen("Levels", ScreenOrders.Levels), "Manager").SceneObject.AddComponent<LevelUpHandler>();
        levels._mixer = SoundMixers.Music;
        levels._levelUpMusic = start.Content.From<GameMusic, SoundClip>(GameMusic.Result);
    }

    public override void Build(ContentOutput content) => content.Bundle(LevelUpHandler.MenuPath, Make().SceneObject);

    public static LevelUpMessage Make()
    {
        var message = UiKit.Root<LevelUpMessage>("Level up");
        message._fadeDuration = UiStyle.FadeSeconds;
        UiRect place = UiKit.Box(message, "Message").Fill();
        place.SceneObject.AddComponent<CanvasGroup>();
        AddBackground(message, place);
        UiRect level = AddLevel(message, place);
        UiRect things = AddUnlocks(message, place);
        UiRect gold = AddGold(message, place);
        message._skipButton = UiKit
            .Button(place, "")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, 64f, 300f, UiStyle.ButtonHeight)
            .OnClick(message.Skip)
            .WithText("RACE_SKIP_FILM")
            .SceneObject;
        message._sharePanel = UiKit.Box(place, "Share").At(UiAnchor.BottomLeft, UiStyle.Margin, 64f, 620f, UiStyle.ButtonHeight);
        message._shareButton = UiKit.Button(message._sharePanel, "").Fill();
        message._shareButton.SceneObject.SetActive(false);

        AnimationEventCatcher steps = message._uiStateEventCatcher = place.SceneObject.AddComponent<AnimationEventCatcher>();
        AnimationClip Show(Step step, UiRect? panel, float seconds)
        {
            ClipBuilder clip = new ClipBuilder(step.ToString(), place).Call(steps.SendEvent, (int)step).Fade(place, 1f, 1f, 0.01f);
            foreach (UiRect one in new[] { level, things, gold })
            {
                float isShown = ReferenceEquals(one, panel) ? 1f : 0f;
                clip.Change(one, Animated.IsActive, isShown, isShown, seconds);
            }
            return clip;
        }

        Animator leader = message._globalAnimator = place.SceneObject.AddComponent<Animator>();
        leader._controller = new AnimatorBuilder("New level")
            .Trigger("Skip")
            .Trigger("Reset")
            .Bool("NoGold")
            .State("Level", Show(Step.LevelUp, level, LevelSeconds))
            .To("New things")
            .When("Skip")
            .To("New things")
            .WithExitTime(1f)
            .State("New things", Show(Step.NewStuff, things, UnlocksSeconds))
            .To("Leaves")
            .When("Skip")
            .When("NoGold")
            .To("Gold")
            .When("Skip")
            .To("Leaves")
            .When("NoGold")
            .WithExitTime(1f)
            .To("Gold")
            .WithExitTime(1f)
            .State("Gold", Show(Step.Gold, gold, 1f))
            .To("Leaves")
            .When("Skip")
            .State("Leaves", new ClipBuilder("Leaves", place).Fade(place, 1f, 0f, 0.25f))
            .To("End")
            .WithExitTime(1f)
            .State("End", new ClipBuilder("End", place).Call(steps.SendEvent, (int)Step.Close).Fade(place, 0f, 0f, 0.01f))
            .To("Rest")
            .When("Reset")
            .State("Rest");
        return message;
    }

    /// <summary>Adds a dark background with a glow that grows or shrinks with each step.</summary>
    private static void AddBackground(LevelUpMessage message, UiRect place)
    {
        Image shade = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Shade").Fill();
        shade.BlocksPointers = true;
        Image glow = UiKit
            .Shape(shade, UiShapes.Disc, UiStyle.Raised.WithAlpha(0.5f), "Glow")
            .At(UiAnchor.MiddleCenter, 0f, 40f, 760f, 760f);
        glow.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        Vector3 wide = new(3.4f, 3.4f, 1f);
        Animator animator = message._rootBkgAnimator = shade.SceneObject.AddComponent<Animator>();
        animator._controller = new AnimatorBuilder("Background")
            .Trigger("Next")
            .State("Narrow", new ClipBuilder("Narrow", shade).Pop(glow, 0.5f))
            .To("Wide")
            .When("Next")
            .State("Wide", new ClipBuilder("Wide", shade).Change(glow.UiRect, Animated.LocalScale, Vector3.One, wide, 0.6f, Ease.OutCubic))
            .To("Narrow")
            .When("Next");
    }

    private static UiRect AddLevel(LevelUpMessage message, UiRect place)
    {
        UiRect level = UiKit.Box(place, "Level").Fill();
        Image disc = UiKit.Shape(level, UiShapes.Disc, UiStyle.Accent, "Disc").At(UiAnchor.MiddleCenter, 0f, 40f, 420f, 420f);
        disc.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        UiKit.Shape(disc, UiShapes.Ring, UiStyle.Gold, "Edge").Fill(-14f, -14f, -14f, -14f);
        message._level = UiKit.Text(disc, new TypeStyle(UiStyle.Digits, 210f), "", alignment: UiAnchor.MiddleCenter).Fill();
        UiKit
            .Text(level, new TypeStyle(UiStyle.Display, 84f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 330f, 1200f, 110f)
            .WithText("LEVELUP_REACHED");

        AnimationEventCatcher words = level.SceneObject.AddComponent<AnimationEventCatcher>();
        words._stringEngineEvent.Bind(message.OnStringAnimationEvent);
        Animator animator = message._levelAnimator = level.SceneObject.AddComponent<Animator>();
        animator._controller = new AnimatorBuilder("Level")
            .Trigger("Skip")
            .State("Grows", new ClipBuilder("Grows", level).Pop(disc, 0.48f).At(0.48f).Call(words.SendEventString, "LevelShowed"))
            .To("Stands")
            .When("Skip")
            .To("Stands")
            .WithExitTime(1f)
            .State("Stands", new ClipBuilder("Stands", level).Pop(disc, 0.01f, from: 1f));
        return level;
    }

    private static UiRect AddUnlocks(LevelUpMessage message, UiRect place)
    {
        UiRect things = AddStep(place, "New things", "LEVELUP_BRINGS", out Image panel);
        var list = message._newStuffPanel = panel.SceneObject.AddComponent<LevelUpNewStuffPanel>();
        UiRect window = UiKit.Box(panel, "Window").Fill(UiStyle.Gap, UiStyle.Gap, UiStyle.Gap, UiStyle.Gap);
        list._buildingsScroll = UiKit.List(window, out VerticalLayout rows);
        list._buildingsScroll.Fill();
        foreach (NewThings kind in _unlocks)
        {
            UiRect row = UiKit.Box(rows, "Row").Sized(height: RowHeight);
            UiKit.Shape(row, kind.CategorySprite, UiStyle.Gold, "Sign").At(UiAnchor.MiddleLeft, 12f, 0f, 44f, 44f);
            UiKit
                .Fit(UiKit.Text(row, UiStyle.Heading, "", alignment: UiAnchor.MiddleLeft))
                .Fill(84f, 0f, 12f)
                .WithText(kind.LocalizedCategoryName);
        }
        ButtonClassic next = UiKit
            .Button(things, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 64f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            .OnClick(message.Skip)
            .WithText("COMMON_NEXT");
        (message._newStuffAnimator, message._uiNewBuildingEventCatcher) = AnimateEntry(things, panel, next, Step.NewStuff);
        return things;
    }

    private static UiRect AddGold(LevelUpMessage message, UiRect place)
    {
        UiRect gold = AddStep(place, "Gold", "LEVELUP_GOLD", out Image panel);
        Label amount = UiKit.Text(panel, new TypeStyle(UiStyle.Digits, 120f), "", UiStyle.Gold, UiAnchor.MiddleCenter).Fill();
        TextCounter counter = message._rewardButtonCounter = amount.SceneObject.AddComponent<TextCounter>();
        counter._textLabel = amount;
        counter._unit = Consumable.KivoTicket;
        message._rewardTransfertAnim = UiKit
            .Box(counter, "Flight")
            .OutsideLayout()
            .AddTransfer(counter, TextCounterTransfertAnimation.Mode.FixedIncrements);
        ButtonClassic take = UiKit
            .Button(gold, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 64f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            .OnClick(message.OnRewardButtonPushed)
            .WithText("LEVEL_COLLECT");
        (message._goldAnimator, message._uiGoldEventCatcher) = AnimateEntry(gold, panel, take, Step.Gold);
        return gold;
    }

    private static UiRect AddStep(UiRect place, string name, string title, out Image panel)
    {
        UiRect step = UiKit.Box(place, name).Fill();
        UiKit
            .Text(step, new TypeStyle(UiStyle.Display, 84f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 330f, 1400f, 110f)
            .WithText(title);
        panel = UiKit.Panel(step, UiStyle.Raised, throwsShadow: true).At(UiAnchor.MiddleCenter, 0f, 20f, PanelWidth, 380f);
        panel.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        step.SceneObject.SetActive(false);
        return step;
    }

    /// <summary>Adds an animation that shows the panel first and then its button.</summary>
    private static (Animator Animator, AnimationEventCatcher Catcher) AnimateEntry(
        UiRect step,
        Image panel,
        ButtonClassic button,
        Step state
    )
    {
        AnimationEventCatcher catcher = step.SceneObject.AddComponent<AnimationEventCatcher>();
        Animator animator = step.SceneObject.AddComponent<Animator>();
        button.SceneObject.Name = "Leads on";
        button.Transform.SetAsFirstSibling();
        button.SceneObject.SetActive(false);
        animator._controller = new AnimatorBuilder(step.Name)
            .Trigger("Skip")
            .State(
                "Comes",
                new ClipBuilder("Comes", step)
                    .Call(catcher.SendEvent, (int)Step.Close)
                    .Change(button.Transform, Animated.IsActive, 0f, 0f, 0.9f)
                    .Pop(panel, 0.4f),
                tag: "Intro"
            )
            .To("Stands")
            .When("Skip")
            .To("Stands")
            .WithExitTime(1f)
            .State(
                "Stands",
                new ClipBuilder("Stands", step)
                    .Change(button.Transform, Animated.IsActive, 1f, 1f, 0.01f)
                    .Pop(panel, 0.01f, from: 1f)
                    .At(0.01f)
                    .Call(catcher.SendEvent, (int)state)
            );
        return (animator, catcher);
    }
}
