/// <summary>Shows level designers a button for each level, along the lower edge of the screen.</summary>
public sealed class LevelUI : Component
{
    private const float Gap = 10f;
    private const float Height = 30f;
    private const float FontSize = 16f;
    private const int TopSortingOrder = 30000;

    private static readonly Vector2 _corner = new(1f, 0f);

    [Authored]
    internal List<string> _loadableLevels = [];

    public List<string> LoadableLevels => _loadableLevels;

    protected override void OnWake()
    {
        var root = new SceneObject(nameof(LevelUI)) { Layer = Layers.Ui };
        root.Transform.SetParent(Transform, keepWorldPlace: false);
        root.AddComponent<Canvas>().SortingOrder = TopSortingOrder;
        root.AddComponent<GraphicRaycaster>();
        float right = 0f;
        foreach (string level in _loadableLevels)
        {
            var face = new SceneObject(level).AddComponent<Image>();
            face.Transform.SetParent(root.Transform, keepWorldPlace: false);
            face.Color = new Color(0.15f, 0.15f, 0.15f, 0.8f);
            face.BlocksPointers = true;
            var text = new SceneObject("Text").AddComponent<Label>();
            text.Transform.SetParent(face.Transform, keepWorldPlace: false);
            text.Text = level;
            text.FontSize = FontSize;
            text.Alignment = UiAnchor.MiddleCenter;
            text.UiRect.Stretch();

            float width = text.GetPreferredSize(level).X + 2f * Gap;
            right -= width + Gap;
            face.UiRect.Pivot = Vector2.Zero;
            face.UiRect.Set(_corner, _corner, new Vector2(right, Gap), new Vector2(width, Height));
            face.SceneObject.AddComponent<Button>().Clicked.AddListener(() => SceneManager.Instance.LoadLevel(level));
        }
    }
}
