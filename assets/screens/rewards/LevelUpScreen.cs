using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>Tells of a new level, large.</summary>
internal sealed class LevelUpScreen : ContentPiece, IStartManagers, IScreenTexts
{
    public static GameText[] Texts => [new("LEVELUP_REACHED", "New level", "Nouveau niveau", "Neues Level", "Nuevo nivel", "Nuovo livello")];

    public static void AddTo(StartParts start) => UiKit.Box(start.Screen("Levels", ScreenOrders.Levels), "Manager").SceneObject.AddComponent<LevelUpHandler>();

    public override void Build(ContentOutput content) => content.Bundle(LevelUpHandler.MenuPath, Make().SceneObject);

    public static LevelUpMessage Make()
    {
        var message = UiKit.Root<LevelUpMessage>("Level up");
        (message._defaultBehaviourOnEnable, message._fadeDuration) = (MenuEnableBehaviour.FadeIn, UiStyle.FadeSeconds);
        UiRect place = UiKit.Box(message, "Message").Fill();
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Shade").Fill().CatchesPointers = true;
        Image disc = UiKit.Shape(place, UiShapes.Disc, UiStyle.Accent, "Disc").At(UiAnchor.MiddleCenter, 0f, 40f, 420f, 420f);
        disc.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        UiKit.Shape(disc, UiShapes.Ring, UiStyle.Gold, "Edge").Fill(-14f, -14f, -14f, -14f);
        message._level = UiKit.Text(disc, new TypeStyle(UiStyle.Digits, 210f), "", alignment: UiAnchor.MiddleCenter).Fill();
        UiKit.Text(place, new TypeStyle(UiStyle.Display, 84f), "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, 0f, 330f, 1200f, 110f).Says("LEVELUP_REACHED");
        message._skipButton = UiKit.Button(place, "", isMain: true).At(UiAnchor.BottomCenter, 0f, 90f, UiStyle.AnswerWidth, UiStyle.ButtonHeight).Calls(message.Skip).Says("COMMON_NEXT").SceneObject;
        message._shareButton = UiKit.Button(place, "").At(UiAnchor.BottomCenter, 0f, 190f, 620f, UiStyle.ButtonHeight);
        message._shareButton.SceneObject.SetActive(false);
        ClipPlayer growth = message._levelAnimator = place.SceneObject.AddComponent<ClipPlayer>();
        growth._playsAutomatically = false;
        growth._clips =
        [
            new ClipBuilder("Level", place).Change(disc.UiRect, Animated.LocalScale, new Vector3(0.2f, 0.2f, 1f), new Vector3(1.12f, 1.12f, 1f), 0.32f)
                .At(0.32f).Change(disc.UiRect, Animated.LocalScale, new Vector3(1.12f, 1.12f, 1f), Vector3.One, 0.16f),
        ];
        return message;
    }
}
