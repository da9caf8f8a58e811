using SkiaSharp;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The frame of messages that cover the screen, and what is in it.</summary>
internal sealed class Messages : ContentPiece
{
    private const string UserMessage = "GUI/Prefabs/Common/FullscreenMessages/UserMessage";

    public override void Build(ContentOutput content)
    {
        content.Bundle(BundlePaths.FullscreenMessages, Frame());
        content.Bundle(UserMessage, ToThePlayer());
    }

    private static SceneObject Frame()
    {
        UiRect root = UiKit.Root("Message");
        var frame = root.SceneObject.AddComponent<UIFullscreenMessage>();
        frame._fadeDuration = 0.2f;
        frame._background = UiKit.Shape(root, null, UiStyle.Ink, "Background").Fill();
        frame._contentAnchor = UiKit.Box(root, "Content").Fill();
        Image cross = UiKit.Shape(root, UiShapes.Cross, UiStyle.Text, "Close").At(UiAnchor.TopRight, -48f, -48f, 56f, 56f);
        cross.CatchesPointers = true;
        frame._closeButton = cross.SceneObject.AddComponent<Button>();
        frame._closeButton.TargetGraphic = cross;
        frame._closeButton.Clicked.Bind(frame.OnCloseButtonPressed);

        // Packs, announcements and news come with the screens that show them.
        frame._contentPaths = new string[(int)FullscreenMessageManager.MessageType.Count];
        Array.Fill(frame._contentPaths, "");
        frame._contentPaths[(int)FullscreenMessageManager.MessageType.UserMessage] = UserMessage;
        return root.SceneObject;
    }

    private static SceneObject ToThePlayer()
    {
        var message = UiKit.Root<UserMessageContent>("User message");
        (message._defaultBehaviourOnEnable, message._contextLess) = (MenuEnableBehaviour.Show, true);
        var dialog = new DialogFrame(message, width: 1100f);
        message._messageIcon = dialog.Icon(DrawLetter());
        message._messageTitle = dialog.Title.Says("MESSAGE_TITLE").GetComponent<LocalizedRichText>()!;
        message._messageBody = dialog.Body.Says("MESSAGE_BODY").GetComponent<LocalizedRichText>()!;
        dialog.Answer(message.OnCloseButtonPressed).Says("MESSAGE_CLOSE");
        message._messageButton = dialog.Answer(message.OnActionButtonPressed, isMain: true).Says("MESSAGE_OPEN");
        message._messageButtonText = message._messageButton.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;
        return message.SceneObject;
    }

    private static Sprite DrawLetter() => new SpriteAtlas("Letter", 256).Add("Letter", 128, 128, static canvas =>
    {
        using SKPaint paper = Picture.Fill(UiStyle.Gold), fold = Picture.Stroke(UiStyle.Ink, 7f);
        canvas.DrawRoundRect(6f, 24f, 116f, 82f, 12f, 12f, paper);
        canvas.DrawLine(12f, 32f, 64f, 74f, fold);
        canvas.DrawLine(64f, 74f, 116f, 32f, fold);
    }).Build()[0];
}
