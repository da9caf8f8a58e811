using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;

namespace Zorvik.Assets.Screens;

/// <summary>The first scene: the developer, the game's title, and messages if the game can't start.</summary>
internal sealed class PreStart : ContentPiece
{
    /// <summary>Seconds between the appearance of the title and the start of loading. The title stays visible while the game loads.</summary>
    private const float MinSeconds = 0.2f;

    public override void Build(ContentOutput content)
    {
        var eye = new SceneObject("Camera", typeof(Camera));
        Camera camera = eye.GetComponent<Camera>()!;
        camera.Clear = CameraClear.Color;
        camera.BackgroundColor = UiStyle.Ink;
        camera.CullingMask = 0;
        var events = new SceneObject("Events", typeof(EventSystem), typeof(PlainInputModule));

        Canvas screen = UiKit.Screen("Splash", ScreenOrders.Splash);
        var level = screen.SceneObject.AddComponent<PreStartLevel>();
        level._globalUICanvasGroup = screen.GetComponent<CanvasGroup>()!;
        level._eventSystem = events.GetComponent<EventSystem>()!;
        level._canvasGroupFadingDuration = 0.4f;
        level._customSplashElements = [Title(screen, content)];
        UiRect corner = UiKit.Box(screen, "Corner").At(UiAnchor.BottomRight, -UiStyle.Margin, 64f, 64f, 64f);
        level._loadingIcon = UiKit.Spinner(corner).Fill().SceneObject;
        level._nfisUpdateText = UiKit
            .Text(screen, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 96f, 76f, 900f, 40f);
        // Only shown if the game has an Android expansion file.
        Label waiting = UiKit.Text(screen, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.BottomLeft, UiStyle.Margin, 16f, 900f, 40f);
        var about = screen.SceneObject.AddComponent<PreStartLevelUI>();
        about._infoText = waiting;
        about._localizations = GameTexts
            .Languages.Select(
                static (language, i) => new PreStartLevelUI.Loc { _language = language.Code, _text = StartTexts.Prefetched.In(i) }
            )
            .ToArray();
        level._warningPopup = Popup(screen, "No room", StartTexts.NoRoomTitle, StartTexts.NoRoom, level.OnWarningPopupClosed);
        level._finalPopup = Popup(screen, "Forbidden", StartTexts.ForbiddenTitle, StartTexts.Forbidden, level.OnFinalPopupClosed);
        level._failurePopup = Popup(screen, "Broken", StartTexts.BrokenTitle, StartTexts.Broken, level.OnFailurePopupClosed);
        content.Scene(SceneNames.PreStart, eye, events, screen.SceneObject);
    }

    /// <summary>Shows the game's title on an image. The first loading screen looks the same.</summary>
    internal static Image ShowTitle(UiRect page, ContentOutput content)
    {
        Image picture = LoadingPictures.Show(page, content.From<LoadingPictures, Sprite>(LoadingPictures.Grid));
        DuelPages.ShadeLeft(page);
        UiKit.Wordmark(page).At(UiAnchor.TopLeft, UiStyle.Margin, -96f, 760f, 250f);
        return picture;
    }

    private static CustomSplashElement Title(Canvas screen, ContentOutput content)
    {
        UiRect page = UiKit.Box(screen, "Title").Fill();
        Image picture = ShowTitle(page, content);
        AddMaker(page);
        // Nothing fades in, because some players see this page for only two seconds.
        Animate(
            page,
            new ClipBuilder("Show", page).Change(
                picture.Transform,
                Animated.LocalScale,
                Vector3.One * 1.06f,
                Vector3.One,
                2.4f,
                Ease.OutQuad
            )
        );
        return new CustomSplashElement { _container = page.SceneObject, _displayTime = MinSeconds };
    }

    private static void AddMaker(UiRect page)
    {
        UiRect sign = UiKit.Box(page, "Maker").At(UiAnchor.BottomLeft, UiStyle.Margin, 64f, 700f, 110f);
        UiKit.Shape(sign, null, UiStyle.Accent, "Mark").At(UiAnchor.MiddleLeft, 12f, 0f, 14f, 84f).Slant = UiStyle.Slant;
        UiKit.Text(sign, UiStyle.Heading, "ZORVIK").At(UiAnchor.TopLeft, 52f, 0f, 600f, 60f);
        UiKit.Text(sign, UiStyle.Small, "GAMES FOR PEOPLE IN A HURRY", UiStyle.Muted).At(UiAnchor.BottomLeft, 46f, 4f, 600f, 40f);
    }

    private static SceneObject Popup(Canvas screen, string name, GameText title, GameText body, Action retry)
    {
        UiRect page = UiKit.Box(screen, name).Fill();
        var dialog = new DialogFrame(page);
        dialog.Title.WithText(title);
        dialog.Body.WithText(body);
        dialog.AddAnswer(retry, isMain: true).WithText(StartTexts.Continue);
        return page.SceneObject;
    }

    private static void Animate(UiRect page, AnimationClip clip) => page.SceneObject.AddComponent<ClipPlayer>().Clip = clip;
}
