using Network;
using Zorvik.Network;

namespace Zorvik.GameManagement;

/// <summary>Information about the servers, with a display for developers. The game uses `KivoServerInfoGameContext` instead of this class.</summary>
public sealed class QuorServerInfoGameContext(GameManager gameManager) : IServerInfoGameContext(gameManager)
{
    private const int TopSortingOrder = 30000;
    private const float FontSize = 16f * 0.8f;

    // The text's top left corner, measured from the screen's bottom left corner, and the text's size.
    private static readonly Vector2 _position = new(10f, 95f);
    private static readonly Vector2 _size = new(400f, 40f);

    private Label? _versions;

    /// <summary>The game's network manager. Throws if the manager isn't a `QuorNetworkManager`.</summary>
    public static QuorNetworkManager QuorNetworkManager => (QuorNetworkManager)INetworkManager.Instance;

    public override void SetNetworkProfile(bool defaultServer, bool saveInPref)
    {
        base.SetNetworkProfile(defaultServer, saveInPref);
        QuorNetworkManager.SetNetworkServerProfile(defaultServer);
    }

    public override void OnDebugGUI()
    {
        if (ServerSettings is not { } settings || settings == null)
            return;
        if (_versions == null)
            _versions = CreateLabel();
        _versions.Text = $"Client version : {settings.ClientVersion}\nServer version : {settings.ServerVersion}";
    }

    private static Label CreateLabel()
    {
        var root = new SceneObject(nameof(QuorServerInfoGameContext)) { Layer = Layers.Ui };
        root.AddComponent<Canvas>().SortingOrder = TopSortingOrder;
        var label = new SceneObject("Versions").AddComponent<Label>();
        label.Transform.SetParent(root.Transform, keepWorldPlace: false);
        UiRect rect = label.UiRect;
        rect.AnchorMin = default;
        rect.AnchorMax = default;
        rect.Pivot = new Vector2(0f, 1f);
        rect.AnchoredPosition = _position;
        rect.SizeDelta = _size;
        label.FontSize = MathF.Truncate(FontSize);
        label.Alignment = UiAnchor.TopLeft;
        return label;
    }
}
