using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A grand prix's points, run up to the rewards that they open.</summary>
internal sealed class PointsPage : IScreenTexts
{
    private const float Width = UiStyle.Width - 2f * UiStyle.Margin, BandHeight = 34f, CardHeight = 300f, Middle = 430f;

    public static GameText[] Texts =>
    [
        new("GP_POINTS_SKIP", "Skip", "Passer", "Überspringen", "Saltar", "Salta"),
    ];

    public static GPEventFriezeRewardSubPanel Add(UiRect box)
    {
        UiRect place = UiKit.Box(box, "Points").Fill();
        var panel = place.SceneObject.AddComponent<GPEventFriezeRewardSubPanel>();
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.8f), "Shade").Fill();
        UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 58f, 12f, 84f).Slant = UiStyle.Slant;
        panel._title = UiKit.Fit(UiKit.Text(place, UiStyle.Title, "")).At(UiAnchor.TopLeft, UiStyle.Margin + 48f, -MenuHeader.Height - 46f, 1150f, 108f);
        panel._frieze = AddBand(place);
        panel._skipIncrementButton = UiKit.Button(place, "").At(UiAnchor.BottomRight, -UiStyle.Margin, 90f, UiStyle.ButtonWidth, UiStyle.ButtonHeight).Calls(panel.OnSkipIncrement).Says("GP_POINTS_SKIP");
        panel._continueButton = UiKit.Button(place, "", isMain: true).At(UiAnchor.BottomRight, -UiStyle.Margin, 90f, UiStyle.ButtonWidth, UiStyle.ButtonHeight).Calls(panel.OnContinue).Says("GP_CONTINUE");
        panel._soundIncrementPoint = MenuSounds.AddSource(UiKit.Box(place, "Counting"), SoundMixers.Menus, MenuSounds.Rattle);
        panel._soundIncrementPoint._loops = true;
        place.SceneObject.SetActive(false);
        return panel;
    }

    private static GPEventRewardFrieze AddBand(UiRect page)
    {
        UiRect place = UiKit.Box(page, "Band").At(UiAnchor.TopCenter, 0f, -Middle, Width, BandHeight + 40f + CardHeight);
        var frieze = place.SceneObject.AddComponent<GPEventRewardFrieze>();
        UiRect band = frieze._friezeTransform = UiKit.Box(place, "Ground");
        band.Pivot = new Vector2(0.5f, 1f);
        band.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, BandHeight));
        UiKit.Panel(band, UiStyle.Panel.WithAlpha(1f), UiStyle.Slant, name: "Ground").Fill();
        frieze._containerLayout = UiKit.Row(place, 0f, UiAnchor.TopLeft).At(UiAnchor.TopLeft, 0f, -BandHeight - 34f, Width, CardHeight);
        frieze._spacing = 28;
        frieze._LevelRewardTemplate = AddTier(place);
        var points = UiKit.Box(page, "Sum").Fill().SceneObject.AddComponent<GPEventFriezeCursorStatic>();
        points._currentValueText = UiKit.Fit(UiKit.Text(points, new TypeStyle(UiStyle.Digits, 96f), "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 170f, 900f, 116f).Says("GP_POINTS").Localized();
        frieze._cursorArray =
        [
            new() { _progressBar = AddBar(band), _cursorColor = UiStyle.Line },
            new() { _progressBar = AddBar(band), _cursor = points, _cursorColor = UiStyle.Gold, _triggerRewards = true },
        ];
        return frieze;
    }

    private static FriezeProgressBar AddBar(UiRect band)
    {
        Image fill = UiKit.Panel(band, Color.White, UiStyle.Slant, name: "Fill").Fill();
        var bar = fill.SceneObject.AddComponent<FriezeProgressBar>();
        bar._progressBarImage = fill;
        bar.SetProgression(0f);
        return bar;
    }

    private static GPEventLevelReward AddTier(UiRect place)
    {
        Color[] rarities = [ResearchLook.Palette.RegularRarity, ResearchLook.Palette.RareRarity, ResearchLook.Palette.EpicRarity, ResearchLook.Palette.LegendaryRarity];
        Image card = UiKit.Panel(place, UiStyle.Raised, name: "Tier").Sized(400f, CardHeight);
        var tier = card.SceneObject.AddComponent<GPEventLevelReward>();
        tier._rewardIconBackground = UiKit.Shape(card, null, UiStyle.Line, "Mark").At(UiAnchor.TopCenter, 0f, 30f, 8f, 30f);
        tier._thresholdValueTxt = UiKit.Text(card, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -22f, 380f, 70f).Says("GP_POINTS").Localized();
        HorizontalLayout money = UiKit.Row(card, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -104f, 400f, 52f), parts = UiKit.Row(card, 14f, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -172f, 400f, 64f);
        var content = tier._descriptionContainer = card.SceneObject.AddComponent<GPEventLevelRewardDescriptionContainer>();
        (content._creditsText, content._ressourcePointText) = (UiKit.Text(money, UiStyle.Heading, ""), UiKit.Text(money, UiStyle.Heading, ""));
        foreach (Color color in rarities)
        {
            Image part = UiKit.Panel(parts, color, UiStyle.Slant, name: "Parts").Sized(84f, 60f);
            content._partContainers.Add(part.SceneObject);
            content._partTexts.Add(UiKit.Text(part, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill());
        }
        Image taken = UiKit.Shape(card, UiShapes.Ticked, UiStyle.Good, "Taken").At(UiAnchor.BottomCenter, 0f, -26f, 64f, 64f);
        (tier._rewardCollected = taken.SceneObject).SetActive(false);
        return tier.AsTemplate();
    }
}
