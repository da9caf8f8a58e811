/*
 * Shows the mission menu with three ordinary cards and a daily one, using missions from the game's
 * records. Show sorts the records into predefined, daily and procedural missions, starts a manager
 * with them, builds the menu and finishes the first mission before the menu appears. Make lays out
 * the slots and connects the menu's fields, and MakeCard builds the one card that serves as the
 * template. Slot and Clip supply the positions and the animations for both.
 */
using SkiaSharp;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.Missions;
using Zorvik.Missions;
using Zorvik.Missions.UI;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Visual;

/// <summary>The cards of missions. The scene deletes the stored progress before and afterwards, so that it doesn't affect other scenes.</summary>
internal sealed class DrawnMissions : GameScreen
{
    /// <summary>
    /// Radius of the rounded corners and also the border of the sprites. A sprite is 96 wide, so 32
    /// remain in the middle to stretch while the corners keep their shape.
    /// </summary>
    private const int Corner = 32;
    private const float CardWidth = 400f;
    private const float CardHeight = 470f;
    private const float Inner = 30f;

    /// <summary>
    /// MakeCard takes these by position: 0 is the normal ground and 1 the completed one, so keep
    /// the order of the Add calls.
    /// </summary>
    private static readonly Sprite[] _grounds = new SpriteAtlas("MissionGrounds", 256)
        .Add("Open", Corner * 3, Corner * 3, static canvas => Draw(canvas, UiStyle.Raised), border: Corner)
        .Add("Done", Corner * 3, Corner * 3, static canvas => Draw(canvas, Color.Lerp(UiStyle.Raised, UiStyle.Good, 0.35f)), border: Corner)
        .Build();

    public override string Shows => "randomly selected missions: one is finished, others can be skipped, and one is new each day";

    protected override void Show()
    {
        // Has to happen before StartProgression, which would otherwise find the progress of an
        // earlier run.
        IMissionsProgression.ResetSave(MissionsProgression.GetFilePath());
        KivoMissionsSettingsData records = MissionRecords.Build();
        IMission[] drawn = [.. records.DailyMissions.OfType<IMission>()];
        // The first four missions stay daily and the rest are marked as procedural, matching the
        // split below. There must be at least four, or the range throws.
        foreach (IMission mission in drawn[4..])
            mission.SetStatus(isProcedural: true, isDailyMission: false);
        var settings = DataAsset.Create<MissionsSettings>();
        settings.Data = new MissionsSettingsData
        {
            PredefinedMissions = [.. records.PredefinedMissions[..2]],
            DailyMissions = [.. drawn[..4]],
            ProceduralMissions = [.. drawn[4..]],
        };
        var manager = new SceneObject("Drawn missions").AddComponent<MissionsManager>();
        // Ten entries refer to the same settings object, so the choice of missions is the same
        // whichever entry the manager picks.
        manager._settings = [.. Enumerable.Repeat(settings, 10)];
        manager.StartProgression();
        MissionsMenu menu = Make();
        // Finished before Show, so the first card appears as completed. An empty first slot is
        // skipped.
        manager.CurrentMissions[0]?.ForceFinishMission();
        menu.Show();
        IMissionsProgression.ResetSave(MissionsProgression.GetFilePath());
    }

    private MissionsMenu Make()
    {
        UiRect root = UiKit.Box(Place, "Missions").Fill();
        // The menu shows itself when it is enabled, so the root stays inactive until every field
        // below is set.
        root.SceneObject.SetActive(false);
        var menu = root.SceneObject.AddComponent<MissionsMenu>();
        menu._contextLess = true;
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        UiRect page = UiKit.Box(root, "Page").Fill();
        UiKit.Text(page, UiStyle.Title, "").At(UiAnchor.TopLeft, UiStyle.Margin + 20f, -90f, 900f, 110f).WithText("MENU_MISSIONS");
        // Adds one entry to each of the three lists per slot, so the same index means the same
        // slot in all of them. "Next" is added before "Now" and lies behind it, ready to be
        // uncovered when the front card slides away.
        for (int i = 0; i < 3; i++)
        {
            UiRect window = Slot(page, i);
            menu._masks.Add(window.SceneObject.AddComponent<RectMask>());
            menu._backMissionsAnchors.Add(UiKit.Box(window, "Next").Fill());
            menu._frontMissionsAnchors.Add(UiKit.Box(window, "Now").Fill());
        }
        UiRect day = Slot(page, 3);
        // The horizontal position repeats the formula of Slot for place 3 and adds 54. Vertically
        // the title is centred at 235 + 24 = 259, while the slot's top edge is at 235 - 40 = 195,
        // so the title stands clear above the card.
        menu._dailyMissionTitlePanel = UiKit
            .Text(page, UiStyle.Small, "Today", UiStyle.Gold)
            .At(UiAnchor.MiddleLeft, UiStyle.Margin + 3f * (CardWidth + UiStyle.Gap) + 54f, CardHeight / 2f + 24f, 300f, 30f)
            .SceneObject;
        menu._frontDailyMissionAnchor = UiKit.Box(day, "Now").Fill();
        // The content panel is the anchor itself, so hiding it hides the daily card too. The
        // cooldown panel fills the same slot and takes its place.
        menu._dailyMissionContentPanel = menu._frontDailyMissionAnchor.SceneObject;
        Image wait = UiKit.Panel(day, UiStyle.Panel, name: "Tomorrow").Fill();
        menu._dailyMissionCooldownPanel = wait.SceneObject;
        menu._dailyMissionCooldownTxt = UiKit.Text(wait, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter).Fill().Localized();
        menu._missionRefreshTxt = UiKit
            .Text(page, UiStyle.Number, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -110f, 400f, 60f);
        menu._shakeAnimation = Clip(page, new ClipBuilder("Shake", page).Slide(page, new Vector2(0f, -8f), Vector2.Zero, 0.25f));
        // The card is only a pattern for copies, and it fills its parent, so each copy takes the
        // size of the anchor it is put into.
        menu._missionTemplate = MakeCard(page).AsTemplate();
        root.SceneObject.SetActive(true);
        return menu;
    }

    private static void Draw(SKCanvas canvas, Color color)
    {
        using var paint = new SKPaint { IsAntialias = true, ColorF = new SKColorF(color.R, color.G, color.B, color.A) };
        canvas.DrawRoundRect(0f, 0f, Corner * 3f, Corner * 3f, Corner, Corner, paint);
    }

    private static UiRect Slot(UiRect page, int place) =>
        UiKit.Box(page, "Slot").At(UiAnchor.MiddleLeft, UiStyle.Margin + place * (CardWidth + UiStyle.Gap), -40f, CardWidth, CardHeight);

    /// <summary>
    /// The clip doesn't play by itself; the menu or the card has to start it. The same clip is both
    /// the default and the only entry in the list.
    /// </summary>
    private static ClipPlayer Clip(Component owner, AnimationClip clip)
    {
        ClipPlayer player = owner.SceneObject.AddComponent<ClipPlayer>();
        player._playsAutomatically = false;
        player._clip = clip;
        player._clips = [clip];
        return player;
    }

    /// <summary>
    /// Builds one card and connects its parts to the fields of MissionUI. Later parts lie over
    /// earlier ones. The reward button and the skip button both stand 22 above the bottom edge, so
    /// their blocks are separate objects that the card can switch independently.
    /// </summary>
    private static MissionUI MakeCard(UiRect page)
    {
        UiRect place = UiKit.Box(page, "Mission").Fill();
        var card = place.SceneObject.AddComponent<MissionUI>();
        card._background = UiKit.Panel(place, Color.White, name: "Ground").Fill();
        card._normalBackground = _grounds[0];
        card._completeBackground = _grounds[1];
        card._dailyMissionColor = new Color(0.75f, 0.85f, 1f);
        card._descriptionText = UiKit.Paragraph(place, UiStyle.Plain).At(UiAnchor.TopLeft, Inner, -Inner, CardWidth - 2f * Inner, 170f);
        UiRect gauge = UiKit.Box(place, "Gauge").At(UiAnchor.BottomCenter, 0f, 196f, CardWidth - 2f * Inner, 60f);
        card._gaugeObject = gauge.SceneObject;
        // Leaves 16 free at the bottom for the track, which is 10 high, so the text and the bar
        // don't touch.
        card._progressionText = UiKit.Text(gauge, UiStyle.Number, "").Fill(bottom: 16f);
        Image track = UiKit.Shape(gauge, null, UiStyle.Line, "Track").At(UiAnchor.BottomCenter, 0f, 0f, CardWidth - 2f * Inner, 10f);
        card._progressionGauge = UiKit.Shape(track, null, UiStyle.Gold, "Done").Fill();
        card._progressionGauge.Kind = ImageKind.Filled;
        card._rewardText = UiKit.Text(place, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.BottomLeft, Inner, 120f, 240f, 50f);

        UiRect reward = UiKit.Box(place, "Reward").Fill();
        card._rewardBlock = reward.SceneObject;
        Label amount = UiKit
            .Text(reward, UiStyle.WindowTitle, "", UiStyle.Gold)
            .At(UiAnchor.BottomLeft, Inner, 116f, CardWidth - 2f * Inner, 70f);
        card._rewardCounter = amount.SceneObject.AddComponent<TextCounter>();
        card._rewardButton = UiKit
            .Button(reward, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 22f, CardWidth - 2f * Inner, UiStyle.ButtonHeight)
            .OnClick(card.OnNextMissionButtonPressed)
            .WithText("MISSIONS_COLLECT");
        card._completeObject = UiKit.Shape(place, null, UiStyle.Good, "Complete").At(UiAnchor.TopCenter, 0f, 0f, CardWidth, 8f).SceneObject;
        Image stamp = UiKit.Shape(place, UiShapes.Ticked, UiStyle.Good, "Stamp").At(UiAnchor.TopRight, -Inner, -200f, 110f, 110f);
        card._stampObject = stamp.SceneObject;
        card._stampAnimation = Clip(stamp, new ClipBuilder("Stamp", stamp).Pop(stamp, 0.2f, 2.4f));
        // Slides up by 470, the full height of a slot, so the card leaves its masked window
        // completely.
        card._nextMissionAnimation = Clip(
            place,
            new ClipBuilder("Next", place).Slide(place, Vector2.Zero, new Vector2(0f, CardHeight), 0.4f)
        );

        UiRect skip = UiKit.Box(place, "Skip").At(UiAnchor.BottomCenter, 0f, 22f, CardWidth - 2f * Inner, 64f);
        card._skipBlock = skip.SceneObject;
        card._skipButton = UiKit.Button(skip, "").Fill().OnClick(card.OnSkipMissionButtonPressed).WithText("MISSIONS_SKIP");
        card._skipButtonSprites._normal = UiShapes.Round;
        card._skipButtonSprites._deactivated = UiShapes.Outline;
        card._skipButton.TargetGraphic!.Color = UiStyle.Line;
        // Starts 32 above the top of the skip block and is 30 high, which leaves 2 between the
        // countdown and the button.
        card._skipCooldownTxt = UiKit
            .Text(skip, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, 32f, 300f, 30f);
        return card;
    }
}
