namespace Zorvik.Network;

/// <summary>Shows developers what the client has sent and received. A button hides the statistics.</summary>
public sealed class HttpStatsUI : Component
{
    private const int TopSortingOrder = 30000;
    private const float ButtonHeight = 30f;

    private static readonly Vector2 _corner = new(200f, -10f);
    private static readonly Vector2 _size = new(500f, 500f);
    private static readonly Vector2 _topLeft = new(0f, 1f);

    private bool _showStats = true;
    private Label _stats = null!;

    protected override void OnWake()
    {
        var root = new SceneObject(nameof(HttpStatsUI)) { Layer = Layers.Ui };
        root.Transform.SetParent(Transform, keepWorldPlace: false);
        root.AddComponent<Canvas>().SortingOrder = TopSortingOrder;
        root.AddComponent<GraphicRaycaster>();

        var face = AddGraphic<Image>(root.Transform, _corner, new Vector2(_size.X, ButtonHeight));
        face.Color = new Color(0.15f, 0.15f, 0.15f, 0.8f);
        face.SceneObject.AddComponent<Button>().Clicked.AddListener(Toggle);
        AddGraphic<Label>(face.Transform, default, new Vector2(_size.X, ButtonHeight)).Text = "Stats";

        _stats = AddGraphic<Label>(root.Transform, _corner - new Vector2(0f, ButtonHeight), _size - new Vector2(0f, ButtonHeight));
        _stats.Color = Color.Green;
        _stats.Alignment = UiAnchor.TopCenter;
    }

    protected override void OnFrame()
    {
        HttpClient? client = _showStats && INetworkManager.HasInstance ? INetworkManager.Instance.HttpClient : null;
        _stats.Enabled = client != null;
        if (client != null)
            _stats.Text = client.GetStatsAsString();
    }

    private void Toggle() => _showStats = !_showStats;

    private static T AddGraphic<T>(Transform parent, Vector2 place, Vector2 size)
        where T : Graphic, new()
    {
        var graphic = new SceneObject(typeof(T).Name).AddComponent<T>();
        graphic.Transform.SetParent(parent, keepWorldPlace: false);
        UiRect rect = graphic.UiRect;
        rect.Pivot = _topLeft;
        rect.AnchorMax = _topLeft;
        rect.AnchorMin = _topLeft;
        rect.AnchoredPosition = place;
        rect.SizeDelta = size;
        if (graphic is Label label)
        {
            label.FontSize = 16f;
            label.Alignment = UiAnchor.MiddleCenter;
        }
        return graphic;
    }
}
