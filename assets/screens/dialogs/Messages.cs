using SkiaSharp;
using WhatsNew;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The frame and the contents of full-screen messages.</summary>
internal sealed class Messages : ContentPiece
{
    private const string UserMessage = "GUI/Prefabs/Common/FullscreenMessages/UserMessage";
    private const string News = "GUI/Prefabs/Common/FullscreenMessages/WhatsNew";
    private const float PageWidth = 1300f;
    private const float PageHeight = 800f;

    public override void Build(ContentOutput content)
    {
        content.Bundle(BundlePaths.FullscreenMessages, Frame());
        content.Bundle(UserMessage, MakeUserMessage());
        content.Bundle(News, Pages());
    }

    private static SceneObject Frame()
    {
        UiRect root = UiKit.Root("Message");
        var frame = root.SceneObject.AddComponent<UIFullscreenMessage>();
        frame._fadeDuration = 0.2f;
        frame._background = UiKit.Shape(root, null, UiStyle.Ink, "Background").Fill();
        frame._contentAnchor = UiKit.Box(root, "Content").Fill();
        Image cross = UiKit.Shape(root, UiShapes.Cross, UiStyle.Text, "Close").At(UiAnchor.TopRight, -48f, -48f, 56f, 56f);
        cross.BlocksPointers = true;
        frame._closeButton = cross.SceneObject.AddComponent<Button>();
        frame._closeButton.TargetGraphic = cross;
        frame._closeButton.Clicked.Bind(frame.OnCloseButtonPressed);

        // The type SystemAnnouncement has no content, so its path stays empty.
        frame._contentPaths = new string[(int)FullscreenMessageManager.MessageType.Count];
        Array.Fill(frame._contentPaths, "");
        frame._contentPaths[(int)FullscreenMessageManager.MessageType.PromotionalSinglePack] = Shop.DiscountScreens.SinglePack;
        frame._contentPaths[(int)FullscreenMessageManager.MessageType.PromotionalMultiplePacks] = Shop.DiscountScreens.MultiplePacks;
        frame._contentPaths[(int)FullscreenMessageManager.MessageType.UserMessage] = UserMessage;
        frame._contentPaths[(int)FullscreenMessageManager.MessageType.WhatsNew] = News;
        return root.SceneObject;
    }

    private static SceneObject MakeUserMessage()
    {
        var message = UiKit.Root<UserMessageContent>("User message");
        message._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        message._contextLess = true;
        var dialog = new DialogFrame(message, width: 1100f);
        message._messageIcon = dialog.Icon(DrawEnvelope());
        message._messageTitle = dialog.Title.WithText("MESSAGE_TITLE").GetComponent<LocalizedRichText>()!;
        message._messageBody = dialog.Body.WithText("MESSAGE_BODY").GetComponent<LocalizedRichText>()!;
        dialog.AddAnswer(message.OnCloseButtonPressed).WithText("MESSAGE_CLOSE");
        message._messageButton = dialog.AddAnswer(message.OnActionButtonPressed, isMain: true).WithText("MESSAGE_OPEN");
        message._messageButtonText = message._messageButton.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;
        return message.SceneObject;
    }

    /// <summary>Creates pages side by side, of which one is visible, with a dot for each.</summary>
    private static SceneObject Pages()
    {
        var news = UiKit.Root<WhatsNewContent>("News");
        news._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        news._contextLess = true;
        UiKit.Shape(news, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Shade").Fill().BlocksPointers = true;
        UiRect window = UiKit.Box(news, "Pages").At(UiAnchor.MiddleCenter, 0f, 30f, PageWidth, PageHeight);
        ScrollRectSnap pages = news._scrollRectSnap = window.SceneObject.AddComponent<ScrollRectSnap>();
        pages._snapInterval = PageWidth;
        pages._nbElement = 0;
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        pages.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, PageHeight);
        GridLayoutGroupDynamic grid = news._gridLayout = pages.Content.SceneObject.AddComponent<GridLayoutGroupDynamic>();
        grid._scrollRect = pages;
        grid._cellSize = new Vector2(PageWidth, PageHeight);
        grid._contentAlign = ContentAlign.First;
        UiRect template = UiKit.Box(window, "Template").At(UiAnchor.MiddleCenter, 0f, 0f, PageWidth, PageHeight);
        WhatsNewItem page = UiKit.Cell<WhatsNewItem>(template);
        // At this size, the slant would exceed the window.
        template.GetComponent<Image>()!.Slant = 0f;
        page._title = UiKit.Fit(UiKit.Text(template, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 56f, -44f, PageWidth - 112f, 84f);
        page._image = UiKit.Shape(template, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -150f, PageWidth - 112f, 420f);
        page._image.KeepsAspectRatio = true;
        page._body = UiKit.Paragraph(template, UiStyle.Plain).At(UiAnchor.TopLeft, 56f, -594f, PageWidth - 112f, 90f);
        page._closeButton = UiKit
            .Button(template, "", isMain: true)
            .At(UiAnchor.BottomRight, -56f, 40f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            .OnClick(page.OnCloseButtonPressed)
            .WithText("MESSAGE_CLOSE");
        template.SceneObject.SetActive(false);
        grid._itemTemplate = template.SceneObject;
        HorizontalLayout dots = UiKit.Row(news, UiStyle.SmallGap, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 60f, PageWidth, 24f);
        news._activeDot = UiShapes.Disc;
        news._inactiveDot = UiShapes.Ring;
        news._pageDots.Add(UiKit.Shape(dots, UiShapes.Ring, UiStyle.Gold, "Dot").Sized(20f, 20f));
        return news.SceneObject;
    }

    private static Sprite DrawEnvelope() =>
        new SpriteAtlas("Letter", 256)
            .Add("Letter", 128, 128, static canvas =>
            {
                using SKPaint paper = Picture.Fill(UiStyle.Gold);
                using SKPaint fold = Picture.Stroke(UiStyle.Ink, 7f);
                canvas.DrawRoundRect(6f, 24f, 116f, 82f, 12f, 12f, paper);
                canvas.DrawLine(12f, 32f, 64f, 74f, fold);
                canvas.DrawLine(64f, 74f, 116f, 32f, fold);
            })
            .Build()[0];
}
