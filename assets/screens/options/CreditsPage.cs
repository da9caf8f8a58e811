using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI.Credits;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The credits, in front of camera flights around the player's car.</summary>
internal static class CreditsPage
{
    private const float Width = 1100f;

    public static KivoCreditsHolder Add(Component screen, UIMainMenu? menu, SettingsMenuPanel settings)
    {
        var holder = UiKit.Box(screen, "Credits").Fill().SceneObject.AddComponent<KivoCreditsHolder>();
        holder._settingsMenuPanel = settings;
        holder._orbitCamera = menu?._carCamera;
        holder._objectsToDisable = [settings.SceneObject];
        var root = UiKit.Root<BaseUIHandler>("Page");
        root.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        ((UiRect)root.Transform).Fill();
        var page = new PageFrame(root, "OPTIONS_CREDITS", holder.Hide);
        root._defaultSelectable = page.Back!.SceneObject;
        holder._creditsContainer = root;

        UiRect window = UiKit.Box(page.Body, "Names");
        window.Set(new Vector2(0.5f, 0f), new Vector2(0.5f, 1f), Vector2.Zero, new Vector2(Width, 0f));
        window.SceneObject.AddComponent<RectMask>();
        UiKit.Shape(window, null, Color.Clear, "Catcher").Fill().BlocksPointers = true;
        var view = window.SceneObject.AddComponent<ScrollView>();
        view.Horizontal = false;
        view.Vertical = true;
        view.Content = UiKit.Box(window, "Content").Fill();
        var credits = window.SceneObject.AddComponent<KivoCredits>();
        credits._contentRect = view.Content;
        credits._text = UiKit.Paragraph(view.Content, UiStyle.Plain, alignment: UiAnchor.TopCenter).Fill();
        root.SceneObject.SetActive(false);
        return holder;
    }
}
