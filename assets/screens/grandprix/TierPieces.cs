using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Widgets for the tiers of rewards.</summary>
internal sealed class TierPieces : IScreenTexts
{
    private const float CardWidth = 190f;
    private const float CardHeight = 230f;
    private const float CupSize = 250f;

    private static readonly RewardQuality[] _qualities = [RewardQuality.BRONZE, RewardQuality.SILVER, RewardQuality.GOLD];

    public static GameText[] Texts =>
        [
            new(
                "GP_TIER_FROM",
                "From %%points%% points",
                "À partir de %%points%% points",
                "Ab %%points%% Punkten",
                "A partir de %%points%% puntos",
                "Da %%points%% punti"
            ),
            new("GP_TIER_ABOVE", "The next tier", "Le palier suivant", "Die nächste Stufe", "El siguiente nivel", "Il livello successivo"),
            new("GP_TIER_OWN", "Your tier", "Votre palier", "Deine Stufe", "Tu nivel", "Il tuo livello"),
            new("GP_TIER_BELOW", "The tier below", "Le palier inférieur", "Die Stufe darunter", "El nivel inferior", "Il livello sotto"),
            new("GP_CARD_PART", "Part", "Pièce", "Teil", "Pieza", "Pezzo"),
            new("GP_CARD_STICKER", "Sticker", "Autocollant", "Aufkleber", "Pegatina", "Adesivo"),
            new("GP_NO_REWARD", "Nothing this time", "Rien cette fois", "Diesmal nichts", "Esta vez nada", "Questa volta niente"),
        ];

    /// <summary>Adds the cup of a tier.</summary>
    public static GPEventRewardTypeSprite Cup(Component parent, ContentOutput content)
    {
        Image image = UiKit.Shape(parent, null, Color.White, "Cup");
        image.KeepsAspectRatio = true;
        var cup = image.SceneObject.AddComponent<GPEventRewardTypeSprite>();
        cup._image = image;
        cup._rewardQualityInfos = _qualities
            .Select(quality => new RewardQualityInfo
            {
                _rewardQuality = quality,
                _color = Color.White,
                _sprite = content.From<SeasonPictures, Sprite>(SeasonPictures.Cups[(int)quality]),
            })
            .ToList();
        return cup;
    }

    /// <summary>Adds a tier of rewards, which fills the remaining height of its column.</summary>
    public static GPEventTierView Add(Component column, ContentOutput content)
    {
        Image ground = UiKit.Panel(column, UiStyle.Panel, name: "Tier").FillsHeight();
        var view = ground.SceneObject.AddComponent<GPEventTierView>();
        view._rewardsBackgroundImage = UiKit.Shape(ground, null, Color.Clear, "Season").Fill();
        view._rewardsBackgroundImage.Covers = true;
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.8f), "Shade").Fill();
        view._quality = Cup(ground, content).At(UiAnchor.MiddleLeft, 56f, 0f, CupSize, CupSize);
        VerticalLayout words = UiKit.Column(ground, UiStyle.Gap, UiAnchor.MiddleLeft).Fill(CupSize + 110f, 20f, 44f, 20f);
        view._rewardPanel = words.SceneObject.AddComponent<RewardUIPanel>();
        GPEventDetailRewardHeader header = words.RewardHeader<GPEventDetailRewardHeader>(view.OnEventButtonPress);
        view._rewardPanel._rewardHeader = header;
        header._backgroundImage = UiKit.Shape(header, null, Color.White, "Quality").Fill(-24f, -6f, 0f, -6f).OutsideLayout();
        header._backgroundImage.Transform.SiblingIndex = 0;
        header._bronzeBackgroundSprite = Banner(RewardQuality.BRONZE);
        header._silverBackgroundSprite = Banner(RewardQuality.SILVER);
        header._goldBackgroundSprite = Banner(RewardQuality.GOLD);
        view._condition = UiKit.Text(words, UiStyle.Action, "", UiStyle.Gold).Sized(height: 40f).WithText("GP_TIER_FROM").Localized();
        view._rewardPanel._rewardList = words.RewardList();
        foreach (RewardUIItem item in view._rewardPanel._rewardList._rewardUIItems)
            AddPicture(item);
        return view;

        Sprite Banner(RewardQuality quality) => content.From<SeasonPictures, Sprite>(SeasonPictures.Banners[(int)quality]);
    }

    /// <summary>Adds the season's image behind a reward.</summary>
    private static void AddPicture(RewardUIItem item)
    {
        item._backgroundImage = UiKit.Shape(item, null, Color.Clear, "Season").Fill(6f, 6f, 6f, 6f);
        item._backgroundImage.Covers = true;
        Image shade = UiKit.Shape(item, null, UiStyle.Ink.WithAlpha(0.66f), "Shade").Fill(6f, 6f, 6f, 6f);
        item._backgroundImage.Transform.SiblingIndex = 0;
        shade.Transform.SiblingIndex = 1;
    }

    /// <summary>Adds a box for the player's tier, or for the tier above or below it.</summary>
    public static GPEventTierInfos AddInfos(Component column, string title)
    {
        Image ground = UiKit.Panel(column, UiStyle.Raised, UiStyle.Slant, name: title).Sized(height: 128f);
        var infos = ground.SceneObject.AddComponent<GPEventTierInfos>();
        infos._background = ground;
        infos._title = UiKit.Text(ground, UiStyle.Small, "").At(UiAnchor.TopLeft, 44f, -14f, 300f, 32f).WithText(title);
        infos._tier = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "")).At(UiAnchor.BottomLeft, 28f, 18f, 180f, 52f);
        infos._nbPoints = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.BottomRight, -34f, 18f, 190f, 52f)
            .WithText("BOARD_POINTS")
            .Localized();
        infos._backgroundColorByRewardQualities = _qualities
            .Select(static quality => new GPEventTierInfos.ColorByRewardQuality
            {
                _rewardQuality = quality,
                _color = Color.Lerp(UiStyle.Panel, GPEventHelper.GetRewardQualityColor(quality), 0.5f).WithAlpha(1f),
            })
            .ToList();
        return infos;
    }

    /// <summary>Adds a card for each type of reward: a fan for currencies, parts and stickers, and a row for the rest.</summary>
    public static GPEventRewardsUI AddCards(UiRect place)
    {
        var cards = place.SceneObject.AddComponent<GPEventRewardsUI>();
        HorizontalLayout top = UiKit.Row(place, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, 0f, 1200f, CardHeight);
        HorizontalLayout bottom = UiKit
            .Row(place, UiStyle.Gap, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 0f, 1200f, CardHeight - 40f);
        cards._topRowRewards = top.SceneObject;
        cards._bottomRowRewards = bottom.SceneObject;
        cards._rewardFan = top.SceneObject.AddComponent<RewardSocketFan>();
        cards._rewardFan._horizontalLayout = top;
        cards._rewardFan._maxAngle = 8f;
        cards._rewardFan._maxY = -50f;
        cards._rewards =
        [
            Socket(GPEventRewardItemType.KivoTicket, "CASHSHOP_CONTENT_KIVOCREDITS", TextIcon.KIVO_TICKETS),
            Socket(GPEventRewardItemType.ResourcePoint, "CASHSHOP_CONTENT_RESOURCEPOINTS", TextIcon.RESOURCE_POINTS),
            Socket(GPEventRewardItemType.Cards, "LEVEL_PARTS", TextIcon.PARTS),
            Socket(GPEventRewardItemType.Stickers, "LEVEL_STICKERS", ""),
            Card(bottom, GPEventRewardItemType.Livery, "LEVEL_LIVERIES", ""),
            Card(bottom, GPEventRewardItemType.Helmet, "PLAYERPROFILE_HELMET_MENU", ""),
            Card(bottom, GPEventRewardItemType.Car, "REWARD_SPECIAL", ""),
            Card(bottom, GPEventRewardItemType.Physical, "REWARD_SPECIAL", ""),
        ];
        cards._noRewardTextContainer = UiKit
            .Text(place, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, 0f, 1200f, 60f)
            .WithText("GP_NO_REWARD")
            .SceneObject;
        return cards;

        GPEventRewardItem Socket(GPEventRewardItemType type, string name, string sign)
        {
            UiRect socket = UiKit.Box(top, "Socket").Sized(CardWidth, CardHeight);
            GPEventRewardItem card = Card(socket, type, name, sign).At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
            socket.SceneObject.AddComponent<RewardSocket>()._rewardCard = card.Transform;
            return card;
        }
    }

    private static GPEventRewardItem Card(Component parent, GPEventRewardItemType type, string name, string sign)
    {
        bool isThing = type > GPEventRewardItemType.Stickers;
        Image box = UiKit
            .Panel(parent, UiStyle.Raised, throwsShadow: true, name: $"{type}")
            .Sized(isThing ? 1.5f * CardWidth : CardWidth, isThing ? CardHeight - 40f : CardHeight);
        var card = box.SceneObject.AddComponent<GPEventRewardItem>();
        card._itemType = type;
        if (sign.Length > 0)
            UiKit.Text(box, new TypeStyle(UiStyle.Display, 84f), sign, UiStyle.Gold, UiAnchor.MiddleCenter).Fill(0f, 96f, 0f, 18f);
        else
        {
            card._rewardItemImage = UiKit.Shape(box, null, Color.White, "Picture").Fill(14f, isThing ? 46f : 96f, 14f, 14f);
            card._rewardItemImage.KeepsAspectRatio = true;
            card._rewardItemImage.Enabled = false;
        }
        card._amountText = UiKit
            .Fit(UiKit.Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 46f, CardWidth - 24f, 50f);
        string? single = type switch
        {
            GPEventRewardItemType.Cards => "GP_CARD_PART",
            GPEventRewardItemType.Stickers => "GP_CARD_STICKER",
            _ => null,
        };
        if (single is null)
            card._titleText = Title(name);
        else
        {
            card._singularTextObject = Title(single).SceneObject;
            card._pluralTextObject = Title(name).SceneObject;
        }
        return card;

        Label Title(string text) =>
            UiKit
                .Fit(UiKit.Text(box, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
                .At(UiAnchor.BottomCenter, 0f, 12f, CardWidth - 24f, 32f)
                .WithText(text);
    }
}
