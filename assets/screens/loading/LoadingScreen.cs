using Transitions;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Assets.Screens;

/// <summary>The screen that is shown while the game mode changes, and its images.</summary>
internal sealed class LoadingScreen : ContentPiece
{
    public const string Pictures = "GUI/Prefabs/Common/Transitions/RacingPictures";
    public const string Title = "GUI/Prefabs/Common/Transitions/Title";

    private const float BarHeight = 14f;

    /// <summary>Creates the loading screen's settings for a mode.</summary>
    public static TransitionParameters MakeTransition(string name, DunvikGameModes mode, string pictures = Pictures, bool isRace = false)
    {
        TransitionParameters way = isRace ? new CommonRaceTransitionParameters() : new TransitionParameters();
        way.Name = name;
        way._gameMode = mode;
        way._isRaceParameter = isRace;
        way._defaultContentBundlePath = pictures;
        return way;
    }

    public override void Build(ContentOutput content)
    {
        content.Bundle(BundlePaths.Transitions, Screen(content));
        content.Bundle(Pictures, PictureFrame(content));
        TransitionContent title = Frame("Title");
        PreStart.ShowTitle((UiRect)title.Transform, content);
        content.Bundle(Title, title.SceneObject);
    }

    private static SceneObject Screen(ContentOutput content)
    {
        UiRect root = UiKit.Root("Loading");
        UiKit.Shape(root, null, UiStyle.Ink, "Ground").Fill().BlocksPointers = true;
        var menu = root.SceneObject.AddComponent<KivoUITransitionMenu>();
        // The loading screen fades in while the previous screen fades to black.
        menu._fadeDuration = 0.8f;
        menu._contentAnchor = UiKit.Box(root, "Pictures").Fill();

        UiRect foot = UiKit.Box(root, "Foot");
        foot.Pivot = new Vector2(0.5f, 0f);
        foot.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 64f), new Vector2(-2f * UiStyle.Margin, 130f));
        UiKit.Text(foot, UiStyle.Heading, "").At(UiAnchor.TopLeft, 0f, 0f, 900f, 60f).WithText("MENU_LOADINGRESOURCES");
        menu._loadingPercentage = UiKit
            .Text(foot, new TypeStyle(UiStyle.Digits, 64f), "0%", UiStyle.Text, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 10f, 300f, 80f);
        UiRect line = UiKit.Box(foot, "Bar");
        line.Pivot = new Vector2(0.5f, 0f);
        line.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 28f), new Vector2(0f, BarHeight));
        UiKit.Shape(line, null, UiStyle.Text.WithAlpha(0.22f), "Track").Fill().Slant = UiStyle.Slant;
        Image bar = UiKit.Shape(line, null, UiStyle.Accent, "Bar").Fill();
        bar.Slant = UiStyle.Slant;
        bar.Kind = ImageKind.Filled;
        bar.FillAmount = 0f;
        menu._loadingIcon = bar;
        menu._loadingParameters = content.Data<LoadingParameters>("Loading", static parameters =>
        {
            parameters._defaultLoadingDuration = 1.5f;
            parameters._fastForwardLoadingDuration = 0.1f;
        });

        // This loading screen shows no tips, only the number of files that are being updated.
        Label files = UiKit.Text(root, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.BottomLeft, UiStyle.Margin, 44f, 1200f, 36f);
        menu._bottomTransforms = [null, null, files.UiRect];
        files.SceneObject.SetActive(false);
        return root.SceneObject;
    }

    private static SceneObject PictureFrame(ContentOutput content)
    {
        TransitionContent frame = Frame("Pictures");
        frame._backgroundList = [.. LoadingPictures.All.Select(content.From<LoadingPictures, Sprite>)];
        frame._background = LoadingPictures.Show(frame, frame._backgroundList[0]);
        return frame.SceneObject;
    }

    private static TransitionContent Frame(string name)
    {
        var frame = UiKit.Root(name).SceneObject.AddComponent<TransitionContent>();
        frame._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        frame._contextLess = true;
        return frame;
    }
}
