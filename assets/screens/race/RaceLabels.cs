using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Who drives the cars around: names over those ahead, marks at the edge of the view for those behind.</summary>
internal static class RaceLabels
{
    /// <summary>A letter of 100 units is 40 centimetres high.</summary>
    private const float MetresPerUnit = 0.004f;

    public static void AddTo(SceneObject level)
    {
        SceneObject holder = level.Child("Labels"), templates = holder.Child("Templates").Off();
        var manager = holder.Has<KivoRaceARManager>();
        manager._nicknameTemplate = Nickname(templates, UiStyle.Panel);
        manager._rivalTemplate = Nickname(templates, UiStyle.Accent);
        manager._kivofollowerTemplate = Followers(templates);
    }

    private static NicknameAR Nickname(SceneObject parent, Color color)
    {
        SceneObject root = parent.Child("Nickname");
        var label = root.Has<NicknameAR>();
        (label._minScale, label._maxScale) = (1f, 3.2f);
        var sign = new SceneObject("Sign") { Layer = Layers.Ui }.AddComponent<Canvas>();
        sign.Mode = CanvasMode.World;
        sign.Transform.SetParent(root.Transform, keepWorldPlace: false);
        sign.Transform.LocalPosition = new Vector3(0f, 1.1f, 0f);
        var holder = UiKit.Box(sign, "Root").At(UiAnchor.BottomCenter, 0f, 0f, 230f, 70f);
        ((UiRect)sign.Transform).SizeDelta = new Vector2(230f, 70f);
        sign.Transform.LocalScale = Vector3.One * MetresPerUnit;
        label._group = sign.SceneObject.AddComponent<CanvasGroup>();
        label._rootTransform = holder;
        Image ground = UiKit.Panel(holder, color, UiStyle.Slant, name: "Ground").Fill();
        label._rank = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 14f, 0f, 80f, 60f);
        label._nickname = UiKit.Text(ground, UiStyle.Heading, "").At(UiAnchor.MiddleLeft, 100f, 0f, 120f, 60f);
        return label;
    }

    private static KivoFollowerAR Followers(SceneObject parent)
    {
        Canvas screen = UiKit.Screen("Followers", order: -1);
        screen.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        var followers = screen.SceneObject.AddComponent<KivoFollowerAR>();
        followers._group = screen.GetComponent<CanvasGroup>();
        followers._items = [.. Enumerable.Range(0, 3).Select(_ => Follower(screen))];
        return followers;
    }

    private static KivoFollowerARItem Follower(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Follower").At(UiAnchor.MiddleCenter, 0f, 0f, 210f, 74f);
        var item = root.SceneObject.AddComponent<KivoFollowerARItem>();
        item._group = root.SceneObject.AddComponent<CanvasGroup>();
        Image ground = UiKit.Panel(root, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill();
        item._teamColorImage = UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Team").At(UiAnchor.MiddleLeft, 12f, 0f, 10f, 52f);
        item._rankText = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 26f, 0f, 48f, 60f);
        item._racerTagText = UiKit.Text(ground, UiStyle.Action, "").At(UiAnchor.TopLeft, 80f, -4f, 120f, 34f);
        item._gapText = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 24f), "", UiStyle.Quiet).At(UiAnchor.BottomLeft, 66f, 4f, 130f, 30f);
        item._arrowImage = UiKit.Shape(root, UiShapes.Next, UiStyle.Accent, "Arrow").At(UiAnchor.BottomCenter, 0f, -30f, 28f, 28f);
        item._arrowImage.UiRect.Pivot = new Vector2(0.5f, 0.5f);
        return item;
    }
}
