namespace Zorvik.Tests.Ui;

public sealed class CanvasTests : UiTest
{
    private sealed class Plate : Graphic;

    private static Plate AddPlate(Canvas canvas, float x, Color color)
    {
        var plate = Child(canvas.Transform, 100f, 100f).SceneObject.AddComponent<Plate>();
        plate.UiRect.AnchoredPosition = new Vector2(x, 0f);
        plate.Color = color;
        plate.BlocksPointers = true;
        return plate;
    }

    private static Camera AddCamera(float depth)
    {
        var camera = new SceneObject("camera").AddComponent<Camera>();
        camera.Depth = depth;
        camera.Transform.SetPositionAndRotation(new Vector3(5f, 6f, 7f), Quaternion.Euler(10f, 200f, 0f));
        return camera;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CameraCanvasFillsItsViewAndReceivesPointersThere(bool isFlat)
    {
        Camera camera = AddCamera(0f);
        camera.IsOrthographic = isFlat;
        camera.Rect = new Rect(0.5f, 0f, 0.5f, 1f);
        Canvas.SceneObject.AddComponent<CanvasScaler>().ReferenceResolution = new Vector2(480f, 270f);
        Canvas.Mode = CanvasMode.Camera;
        Canvas.Camera = camera;
        Canvas.PlaneDistance = 20f;
        Plate plate = AddPlate(Canvas, 190f, Color.White);
        StepFrames(2);
        Assert.Equal(new Vector2(480f, 540f), Canvas.UiRect.Size);

        Vector2 seenAt = camera.WorldToScreenPoint(plate.Transform.Position);
        Assert.True((seenAt - new Vector2(1440f + 380f, 540f)).Length < 0.5f, $"{seenAt}");
        Assert.Same(plate.SceneObject, EventSystem.HitAt(seenAt).Target);
        Assert.Same(camera, EventSystem.HitAt(seenAt).Camera);
        Assert.False(EventSystem.HitAt(seenAt - new Vector2(110f, 0f)).IsValid);

        // A canvas can become an overlay at any time.
        Canvas.Mode = CanvasMode.Overlay;
        GameLoop.Step();
        Assert.Equal(new Vector2(480f, 270f), Canvas.UiRect.Size);
        Assert.Same(plate.SceneObject, EventSystem.HitAt(new Vector2(960f + 760f, 540f)).Target);
    }

    [Fact]
    public void CanvasWithTheHigherSortingOrderReceivesThePointer()
    {
        Canvas second = new SceneObject("second").AddComponent<Canvas>();
        second.SceneObject.AddComponent<GraphicRaycaster>();
        Plate first = AddPlate(Canvas, 0f, Color.Red);
        Plate over = AddPlate(second, 0f, Color.Blue);
        StepFrames(2);
        var centre = new Vector2(960f, 540f);
        Assert.Same(over.SceneObject, EventSystem.HitAt(centre).Target);
        Canvas.SortingOrder = 1;
        Assert.Same(first.SceneObject, EventSystem.HitAt(centre).Target);

        // A nested canvas is sorted with its parent until it overrides the sorting order.
        Canvas nested = Child(second.Transform, 100f, 100f).SceneObject.AddComponent<Canvas>();
        nested.SceneObject.AddComponent<GraphicRaycaster>();
        Plate inner = AddPlate(nested, 0f, Color.Green);
        StepFrames(2);
        Assert.Same(first.SceneObject, EventSystem.HitAt(centre).Target);
        nested.OverridesSorting = true;
        nested.SortingOrder = 5;
        GameLoop.Step();
        Assert.Same(inner.SceneObject, EventSystem.HitAt(centre).Target);
        second.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        GameLoop.Step();
        Assert.Equal(128, nested.Batches.Colors[0].A);
        nested.GetComponent<GraphicRaycaster>()!.Enabled = false;
        Assert.Same(first.SceneObject, EventSystem.HitAt(centre).Target);
    }

    [Fact]
    public void CameraCanvasWithHighDepthCoversOverlayCanvases()
    {
        AddPlate(Canvas, 0f, Color.Red);
        Camera camera = AddCamera(DrawingStage.OverlayDepth);
        Canvas waiting = new SceneObject("waiting").AddComponent<Canvas>();
        waiting.SceneObject.AddComponent<GraphicRaycaster>();
        waiting.Mode = CanvasMode.Camera;
        waiting.Camera = camera;
        Plate cover = AddPlate(waiting, 0f, Color.Clear);
        StepFrames(2);
        Assert.Same(cover.SceneObject, EventSystem.HitAt(new Vector2(960f, 540f)).Target);
        camera.Depth = 0f;
        GameLoop.Step();
        Assert.NotSame(cover.SceneObject, EventSystem.HitAt(new Vector2(960f, 540f)).Target);
    }

    [Fact]
    public void ColourTintAndOpacityAreMultipliedWhenDrawn()
    {
        Plate plate = AddPlate(Canvas, 0f, new Color(1f, 0.5f, 0f));
        var outer = Canvas.SceneObject.AddComponent<CanvasGroup>();
        var inner = plate.SceneObject.AddComponent<CanvasGroup>();
        outer.Alpha = 0.5f;
        inner.Alpha = 0.5f;
        plate.Tint = new Color(0.5f, 2f, 1f);
        GameLoop.Step();
        Assert.Equal(new Color32(128, 254, 0, 64), Canvas.Batches.Colors[0]);
        Assert.Equal(new Color(1f, 0.5f, 0f), plate.Color);
        inner.IgnoresParents = true;
        GameLoop.Step();
        Assert.Equal(128, Canvas.Batches.Colors[0].A);
        inner.Alpha = 0f;
        GameLoop.Step();
        Assert.Equal(0, Canvas.Batches.VertexCount);
    }

    [Fact]
    public void AfterimageOfAClosedPageIsDrawnButReceivesNoPointers()
    {
        Plate page = AddPlate(Canvas, 0f, Color.White);
        Plate inside = AddPlate(Canvas, 0f, Color.Red);
        inside.Transform.SetParent(page.Transform);
        var image = page.SceneObject.AddComponent<Afterimage>();
        GameLoop.Step();
        page.SceneObject.SetActive(false);
        image.IsShown = true;
        page.UiRect.AnchoredPosition = new Vector2(50f, 0f);
        GameLoop.Step();
        Assert.Equal((8, 0f), (Canvas.Batches.VertexCount, Canvas.Batches.Positions[0].X));
        Assert.False(EventSystem.HitAt(new Vector2(1010f, 540f)).IsValid);
        // Objects that were destroyed in the meantime are no longer drawn.
        EngineObject.DestroyNow(inside.SceneObject);
        GameLoop.Step();
        Assert.Equal(4, Canvas.Batches.VertexCount);
        image.IsShown = false;
        GameLoop.Step();
        Assert.Equal(0, Canvas.Batches.VertexCount);
    }

    [Fact]
    public void AfterimageKeepsItsTextWhenTheGlyphSheetIsCleared()
    {
        Label AddText(string text, float size)
        {
            var label = Child(Canvas.Transform, 600f, 600f).SceneObject.AddComponent<Label>();
            label.Text = text;
            label.FontSize = size;
            return label;
        }
        Label leaving = AddText("Home", 40f);
        var image = leaving.SceneObject.AddComponent<Afterimage>();
        GameLoop.Step();
        leaving.SceneObject.SetActive(false);
        image.IsShown = true;
        Label next = AddText("", 400f);
        for (int letter = 'A', edition = GlyphSheet.Version; GlyphSheet.Version == edition; letter++)
        {
            next.Text = $"{(char)letter}";
            GameLoop.Step();
        }
        next.Text = "Home";
        next.FontSize = 40f;
        leaving.UiRect.AnchoredPosition = new Vector2(-100f, 0f);
        GameLoop.Step();
        Assert.Equal(32, Canvas.Batches.VertexCount);
        Assert.Equal(Canvas.Batches.Uvs[16..], Canvas.Batches.Uvs[..16]);
    }

    [Fact]
    public void GraphicsWithTheSameTextureShareABatch()
    {
        var red = new Texture(4, 4);
        var blue = new Texture(4, 4);
        for (int i = 0; i < 6; i++)
        {
            var image = Child(Canvas.Transform, 100f, 100f).SceneObject.AddComponent<RawImage>();
            image.UiRect.AnchoredPosition = new Vector2(i * 120f - 300f, 0f);
            image.Texture = i % 2 == 0 ? red : blue;
            AddPlate(Canvas, i * 120f - 300f, Color.White);
        }
        GameLoop.Step();
        Assert.Equal(2, Canvas.Batches.Batches.Length);

        // Overlapping graphics keep their order, even if that takes more draws.
        foreach (RawImage image in Canvas.GetComponentsInChildren<RawImage>())
            image.UiRect.AnchoredPosition = Vector2.Zero;
        GameLoop.Step();
        Assert.Equal(6, Canvas.Batches.Batches.Length);
    }
}
