using SkiaSharp;
using WhatsNew;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Popups that the main menu opens by itself: the news of a version, and the request for a rating.</summary>
internal sealed class NewsPopups : IMenuArea, IScreenTexts
{
    private const float Width = 1100f;
    private const float Height = 860f;
    private const float PictureHeight = 400f;

    public static GameText[] Texts =>
        [
            new(
                "RATING_TITLE",
                "Do you like the game?",
                "Le jeu vous plaît ?",
                "Gefällt dir das Spiel?",
                "¿Te gusta el juego?",
                "Ti piace il gioco?"
            ),
            new(
                "RATING_TEXT",
                "Tell others what you think of it, or tell us what could be better.",
                "Dites aux autres ce que vous en pensez, ou dites-nous ce qui pourrait être mieux.",
                "Sag anderen, was du davon hältst, oder sag uns, was besser sein könnte.",
                "Di a otros lo que piensas de él, o dinos qué podría mejorar.",
                "Racconta agli altri cosa ne pensi, oppure dicci cosa si può migliorare."
            ),
            new("RATING_RATE", "Rate it", "Noter", "Bewerten", "Valorar", "Valuta"),
            new("RATING_REPORT", "Write to us", "Nous écrire", "Uns schreiben", "Escribirnos", "Scrivici"),
        ];

    public static void AddTo(MenuParts menu)
    {
        AddNews(menu.Popups);
        AddQuestion(menu.Popups);
        AddRating(menu.Popups);
        menu.Content.Resource("RateUs_Background", Stars());
        menu.Content.Resource(
            "RateUs_BlackScreen",
            new Sprite(Texture.White, new Rect(0f, 0f, 1f, 1f), new Vector2(0.5f, 0.5f)) { Name = "Dark" }
        );
    }

    public static WhatsNewWidget AddNews(Component popups)
    {
        var news = MakePopup<WhatsNewWidget>(popups, "News", PopupType.WhatsNew, out UiRect place);
        var window = new WindowFrame(place, "", news.Disable, Width, Height);
        news._titleText = window.Title;
        news._contentImage = UiKit.Shape(window.Content, null, Color.White, "Picture").Sized(height: PictureHeight);
        news._contentImage.KeepsAspectRatio = true;
        news._contentText = UiKit.Paragraph(window.Content, UiStyle.Plain).Sized(height: 110f);
        news._pagesCounterText = UiKit.Text(window.Content, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter).Sized(height: 32f);
        ButtonClassic link = window.AddAnswer(news.OnExternalLinkButtonClick);
        ButtonClassic next = window.AddAnswer(news.OnNextClick, isMain: true).WithText("GP_CONTINUE");
        news._externalLinkButtonObject = link.SceneObject;
        news._externalLinkButtonTitleText = link.GetLabel();
        Label words = next.GetLabel();
        news._standardButtonTextObject = words.SceneObject;
        news._lastButtonTextObject = UiKit
            .Text(words.Transform.Parent!, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .Fill()
            .WithText("MESSAGE_CLOSE")
            .SceneObject;
        return news;
    }

    public static AppRatingMenu AddQuestion(Component popups)
    {
        var popup = MakePopup<PopupWidget>(popups, "Rating", PopupType.RateMe, out UiRect place);
        var question = popup.SceneObject.AddComponent<AppRatingMenu>();
        question._popup = popup;
        var dialog = new DialogFrame(place, Width);
        dialog.Title.WithText("RATING_TITLE");
        dialog.Body.WithText("RATING_TEXT");
        question._backButton = dialog.AddAnswer().WithText("MESSAGE_CLOSE");
        question._reportIssueButton = dialog.AddAnswer().WithText("RATING_REPORT");
        question._rateAppButton = dialog.AddAnswer(isMain: true).WithText("RATING_RATE");
        return question;
    }

    /// <summary>
    /// Adds the component that opens the page where players can rate the game. The popup of <see cref="AddQuestion"/> uses it. The component's own
    /// window is never shown.
    /// </summary>
    public static RateUsMenu AddRating(Component popups)
    {
        var root = UiKit.Root<BaseUIHandler>("Rate us");
        root.Transform.SetParent(popups.Transform, keepWorldPlace: false);
        ((UiRect)root.Transform).Fill();
        var menu = root.SceneObject.AddComponent<RateUsMenu>();
        menu._blackScreen = UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.8f), "Dark").Fill();
        menu._blackScreen.BlocksPointers = true;
        menu._background = UiKit.Shape(root, null, Color.White, "Stars").At(UiAnchor.MiddleCenter, 0f, 90f, 640f, 128f);
        HorizontalLayout answers = UiKit
            .Row(root, UiStyle.Gap, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -60f, Width, UiStyle.ButtonHeight);
        Add(menu.OnCloseButtonClicked, "MESSAGE_CLOSE");
        Add(menu.OnReportIssueButtonClicked, "RATING_REPORT");
        Add(menu.OnRateUsButtonClicked, "RATING_RATE", isMain: true);
        return menu;

        void Add(Action pressed, string text, bool isMain = false) =>
            UiKit.Button(answers, "", isMain).Sized(UiStyle.AnswerWidth, UiStyle.ButtonHeight).OnClick(pressed).WithText(text);
    }

    private static T MakePopup<T>(Component popups, string name, PopupType type, out UiRect window)
        where T : PopupWidget, new()
    {
        UiRect root = UiKit.Box(popups, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        T popup = root.SceneObject.AddComponent<T>();
        popup._type = type;
        window = UiKit.Box(root, "Window").Fill();
        popup._modalPanel = window.SceneObject;
        popup._modalPanel.SetActive(false);
        return popup;
    }

    private static Sprite Stars() =>
        new SpriteAtlas("Stars", 1024)
            .Add("Stars", 640, 128, static canvas =>
            {
                using SKPaint gold = Picture.Fill(UiStyle.Gold);
                for (int star = 0; star < 5; star++)
                {
                    using var outline = new SKPathBuilder();
                    for (int corner = 0; corner < 10; corner++)
                    {
                        (float sin, float cos) = MathF.SinCos(corner * MathF.PI / 5f);
                        float radius = corner % 2 == 0 ? 56f : 25f;
                        var at = new SKPoint(64f + star * 128f + sin * radius, 64f - cos * radius);
                        if (corner == 0)
                            outline.MoveTo(at);
                        else
                            outline.LineTo(at);
                    }
                    outline.Close();
                    using SKPath shape = outline.Detach();
                    canvas.DrawPath(shape, gold);
                }
            })
            .Build()[0];
}
