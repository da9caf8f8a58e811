using Zorvik.Assets.Ui;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>Shows a new level with a box for each reward.</summary>
internal static class LevelWindow
{
    private const float BoxWidth = 190f;
    private const float BoxHeight = 250f;

    public static void Add(Component popups)
    {
        LevelUpPopup popup = RewardPopups.MakeStage<LevelUpPopup>(popups, "Level", out UiRect stage);
        var level = popup.SceneObject.AddComponent<KivoXpLevelUpRewardsWidget>();
        level._popup = popup;
        UiKit
            .Text(stage, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -130f, 1400f, 60f)
            .WithText("LEVEL_CONGRATULATIONS");
        level._levelReachedText = UiKit
            .Fit(UiKit.Text(stage, new TypeStyle(UiStyle.Display, 150f), "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -190f, 1500f, 190f)
            .WithText("LEVEL_REACHED")
            .GetComponent<LocalizedRichText>()!;
        AddBoxes(stage, level);
        Label decks = UiKit
            .Fit(UiKit.Text(stage, UiStyle.Plain, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 200f, 1500f, 40f)
            .WithText("LEVEL_DECKS");
        level._lvlMultiDeckPopup = decks.SceneObject;
        level._lvlMultiDeckPopup.SetActive(false);
        ButtonClassic collect = UiKit
            .Button(stage, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 84f, UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .OnClick(level.OnCollectButtonClick)
            .WithText("LEVEL_COLLECT");
        popup._defaultSelectable = collect.SceneObject;
    }

    private static void AddBoxes(UiRect stage, KivoXpLevelUpRewardsWidget level)
    {
        HorizontalLayout row = UiKit.Row(stage, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, 0f, -70f, 1600f, BoxHeight);
        level._rewardFan = row.SceneObject.AddComponent<RewardSocketFan>();
        level._rewardFan._horizontalLayout = row;
        level._rewardFan._maxAngle = 9f;
        level._rewardFan._maxY = -70f;

        level._rndPointsReward = AddBox(row, "R&D_POINTS", "+", out Image points);
        points.Sprite = UiShapes.Disc;
        points.Color = UiStyle.Gold;
        level._rndPointsIconNumber = UiKit
            .Fit(UiKit.Text(points, UiStyle.Heading, "", UiStyle.Ink, UiAnchor.MiddleCenter))
            .Fill(14f, 0f, 14f);
        level._consumableRewards =
        [
            AddSign(row, "CASHSHOP_CONTENT_RESOURCEPOINTS", TextIcon.RESOURCE_POINTS),
            AddSign(row, "CASHSHOP_CONTENT_KIVOCREDITS", TextIcon.KIVO_TICKETS),
        ];
        level._packReward = AddSign(row, "LEVEL_PARTS", TextIcon.PARTS);
        level._stickersReward = AddBox(row, "LEVEL_STICKERS", "x", out Image sticker);
        level._stickersReward._rewardImage = sticker;
        level._liveryReward = AddSign(row, "LEVEL_LIVERIES", TextIcon.PERFORMANCES);
        level._itemsReward = AddSign(row, "LEVEL_THINGS", "?");
    }

    private static GenericRewardItemUI AddSign(Component row, string name, string sign)
    {
        GenericRewardItemUI box = AddBox(row, name, "x", out Image picture);
        picture.Color = Color.Clear;
        UiKit.Text(picture, new TypeStyle(UiStyle.Display, 92f), sign, UiStyle.Gold, UiAnchor.MiddleCenter).Fill(-20f, 0f, -20f);
        return box;
    }

    private static GenericRewardItemUI AddBox(Component row, string name, string prefix, out Image picture)
    {
        UiRect socket = UiKit.Box(row, "Socket").Sized(BoxWidth, BoxHeight);
        Image box = UiKit
            .Panel(socket, UiStyle.Raised, throwsShadow: true, name: "Box")
            .At(UiAnchor.MiddleCenter, 0f, 0f, BoxWidth, BoxHeight);
        socket.SceneObject.AddComponent<RewardSocket>()._rewardCard = box.Transform;
        picture = UiKit.Shape(box, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -22f, 112f, 112f);
        picture.KeepsAspectRatio = true;
        Label amount = UiKit
            .Fit(UiKit.Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 54f, BoxWidth - 24f, 52f);
        UiKit
            .Fit(UiKit.Text(box, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 18f, BoxWidth - 24f, 34f)
            .WithText(name);
        return new GenericRewardItemUI
        {
            _container = box.SceneObject,
            _amountText = amount,
            _amountPrefix = prefix,
        };
    }
}
