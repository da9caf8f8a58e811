using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>Messages over the map: news about unlocked zones, and congratulations for winning all stars.</summary>
internal sealed class MapOverlays : ContentPiece
{
    private const float CardWidth = 900f;
    private const float CardHeight = 520f;
    private const float Edge = 56f;
    private const float CongratsSeconds = 3.5f;

    private const string ChampionshipPicture = "Map/New/Championships";
    private const string DealerPicture = "Map/New/Dealer";

    public override void Build(ContentOutput content)
    {
        content.Bundle(ChampionshipPicture, MapPictures.DrawChampionship());
        content.Bundle(DealerPicture, MapPictures.DrawDealer());
        content.Bundle(global::Map.Map.NewStuffMenuPath, MakeNews(content).SceneObject);
        content.Bundle(global::Map.Map.CongratsMenuPath, MakeCongratulations().SceneObject);
    }

    private static UIMapNewStuffMenu MakeNews(ContentOutput content)
    {
        var news = UiKit.Root<UIMapNewStuffMenu>("What is new");
        news._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        news._fadeDuration = UiStyle.FadeSeconds;
        news._mergeEventCategories = true;
        news._mapNewStuffDatabase = content.Data<MapNewStuffDatabase>(nameof(MapNewStuffDatabase), static pictures =>
        {
            pictures._defaultChampionshipFileName = ChampionshipPicture;
            pictures._defaultCarDealerFileName = DealerPicture;
        });
        UiKit.Shape(news, null, UiStyle.Ink.WithAlpha(0.55f), "Shade").Fill().BlocksPointers = true;
        UiRect window = UiKit.Box(news, "Cards").At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
        ScrollRectSnap cards = news._scrollRect = window.SceneObject.AddComponent<ScrollRectSnap>();
        cards._snapInterval = CardWidth;
        cards._nbElement = 0;
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        cards.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, CardHeight);
        GridLayoutGroupDynamic grid = news._content = cards.Content.SceneObject.AddComponent<GridLayoutGroupDynamic>();
        grid._scrollRect = cards;
        grid._cellSize = new Vector2(CardWidth, CardHeight);
        grid._contentAlign = ContentAlign.First;
        UiRect template = UiKit.Box(window, "Card").At(UiAnchor.MiddleCenter, 0f, 0f, CardWidth, CardHeight);
        UIMapNewStuffItem card = UiKit.Cell<UIMapNewStuffItem>(template);
        template.GetComponent<Image>()!.Slant = 0f;
        card._image = UiKit.Shape(template, null, Color.White, "Picture").At(UiAnchor.TopRight, -Edge, -Edge, 120f, 120f);
        card._textTitle = UiKit
            .Fit(UiKit.Text(template, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, Edge, -Edge, CardWidth - 2f * Edge - 140f, 84f);
        card._textBody = UiKit.Paragraph(template, UiStyle.Heading).At(UiAnchor.TopLeft, Edge, -190f, CardWidth - 2f * Edge, 180f);
        card._closeButton = UiKit
            .Button(template, "", isMain: true)
            .At(UiAnchor.BottomRight, -Edge, 40f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            .OnClick(card.OnCloseButton)
            .WithText("COMMON_CONFIRM")
            .SceneObject;
        template.SceneObject.SetActive(false);
        grid._itemTemplate = template.SceneObject;
        return news;
    }

    /// <summary>Creates a large animated star with a text below it.</summary>
    private static UIMapCongrats MakeCongratulations()
    {
        var congrats = UiKit.Root<UIMapCongrats>("Congratulations");
        congrats._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        congrats._fadeDuration = UiStyle.FadeSeconds;
        congrats._contextLess = true;
        UiKit.Shape(congrats, null, UiStyle.Ink.WithAlpha(0.55f), "Shade").Fill();
        UiRect middle = UiKit.Box(congrats, "Middle").At(UiAnchor.MiddleCenter, 0f, 40f, 900f, 420f);
        UiKit.Shape(middle, MapPictures.Star, Color.White, "Star").At(UiAnchor.TopCenter, 0f, 0f, 260f, 260f);
        UiKit
            .Fit(UiKit.Text(middle, UiStyle.Title, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 0f, 900f, 120f)
            .WithText("MAP_ALL_STARS");
        congrats._wholeMapText = UiKit
            .Text(middle, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, -56f, 1300f, 56f)
            .WithText("MAP_WHOLE_MAP")
            .SceneObject;
        congrats._sound1 = MenuSounds.Of(UISoundManager.UISoundAction.Transition);
        congrats._sound2 = MenuSounds.Of(UISoundManager.UISoundAction.Congratulations);
        congrats._soundFireWorks = MenuSounds.Firework;
        AnimationClip clip = new ClipBuilder("All stars", congrats).Pop(middle, 0.5f);
        clip.AddEvent(new ClipEvent(0f, nameof(UIMapCongrats.PlaySound1), 0));
        clip.AddEvent(new ClipEvent(0.4f, nameof(UIMapCongrats.PlaySound2), 0));
        clip.AddEvent(new ClipEvent(1.1f, nameof(UIMapCongrats.PlaySoundFireworks), 0));
        clip.AddEvent(new ClipEvent(CongratsSeconds, nameof(UIMapCongrats.OnAnimFinished), 0));
        congrats.SceneObject.AddComponent<ClipPlayer>().Clip = clip;
        return congrats;
    }
}
