using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

// The panel with the buttons. It is rebuilt when it needs different buttons.
public sealed partial class StickerDebugger
{
    private const float Edge = 20f;
    private const float Top = 30f;
    private const float RowHeight = DeveloperOverlay.RowHeight;
    private const float ColumnWidth = 250f;

    /// <summary>Maximum screen height for buttons of normal size.</summary>
    private const int PlainScreenHeight = 1080;

    /// <summary>Sharpness of the antialiasing at the end of the slider.</summary>
    private const float MaxSharpness = 16f;

    private static readonly Vector2 _topLeft = new(0f, 1f);
    private static readonly Vector2 _topRight = new(1f, 1f);

    private SceneObject? _screen;
    private (Sticker Sticker, int Operations, IStickerOperation? Pending)? _shown;

    public static float GetScreenUIFactor(int screenHeight) => screenHeight <= PlainScreenHeight ? 1f : 2f;

    protected override void OnFrame()
    {
        if (_pendingOperation is StickerSymmetryOperation both && _sticker != null && Camera.Main is { } camera)
            both.Follow(camera, _sticker.Transform);
        (Sticker, int, IStickerOperation?)? content =
            _sticker != null ? (_sticker, _description.Operations.Count, _pendingOperation) : null;
        if (content == _shown)
            return;
        ClosePanel();
        _shown = content;
        if (content is null)
            return;
        _screen = DeveloperOverlay.Open(nameof(StickerDebugger));
        _screen.GetComponent<Canvas>()!.ScaleFactor = GetScreenUIFactor(Screen.Height);
        ShowLivery(_screen);
        if (_pendingOperation is StickerOperation placed)
            ShowPending(_screen, placed);
        if (_pendingOperation is not StickerSymmetryOperation mirrored)
            return;
        var anchor = new Vector2(-Edge, -Top);
        mirrored.DrawUI(_screen, ref anchor);
    }

    protected override void OnDisable() => ClosePanel();

    private void ClosePanel()
    {
        DestroyNow(_screen);
        _screen = null;
        _shown = null;
    }

    private void ShowLivery(SceneObject screen)
    {
        int row = 0;
        Add("Clear", Clear);
        foreach (StickerOperationType type in Enum.GetValues<StickerOperationType>())
            Add($"Add {type}", () => AddPendingOperation(type));
        if (_pendingOperation is not null)
        {
            Add("Validate", ValidatePendingOperation);
            Add("Cancel", CancelPendingOperation);
        }
        Add("Save On Disk", TextSerializeDescription);
        Add("Load From Disk", TextDeserializeDescription);
        Add("Add To Profile", AddToProfile);
        Add("Smoothing", () => Smooth(() => AAEnabled = !AAEnabled));
        Add("Another Pass", () => Smooth(AddPass));
        AddSlider("Threshold", AAThresold, value => AAThresold = value);
        AddSlider("Least", AAThresoldMin, value => AAThresoldMin = value);
        AddSlider("Sharpness", AASharpness / MaxSharpness, value => AASharpness = value * MaxSharpness);
        for (int i = 0; i < _description.Operations.Count; i++)
        {
            int index = i;
            DeveloperOverlay.AddButton(screen, $"Remove Op {i}", _topLeft, new Vector2(Edge + ColumnWidth, -Top - i * RowHeight), () =>
                _sticker!.RemoveOperation(index)
            );
        }

        void Add(string text, Action pressed) =>
            DeveloperOverlay.AddButton(screen, text, _topLeft, new Vector2(Edge, -Top - row++ * RowHeight), pressed);

        void AddSlider(string text, float value, Action<float> changed) =>
            DeveloperOverlay.AddSlider(screen, text, _topLeft, new Vector2(Edge, -Top - row++ * RowHeight), value, now =>
                Smooth(() => changed(now))
            );
    }

    /// <summary>Adds an antialiasing pass. After the maximum, starts again at 0.</summary>
    private void AddPass()
    {
        int before = AAPassCount;
        AAPassCount++;
        if (AAPassCount == before)
            AAPassCount = 0;
    }

    /// <summary>Changes the antialiasing, and updates the livery immediately.</summary>
    private void Smooth(Action change)
    {
        change();
        if (_sticker == null)
            return;
        _sticker.SetDescription(_description);
        // While a sticker is being placed, the livery is updated anyway.
        if (!_sticker.HasPendingOperation())
            _sticker.GenerateSticker();
    }

    private static void ShowPending(SceneObject screen, StickerOperation placed)
    {
        int row = 0;
        StickerResource resource = placed.Resource;
        StickerPosition position = placed.Position;
        AddChoice(screen, Next(), "", StickerChoices.Resources, resource.ResourceName, i =>
            resource.ResourceName = StickerChoices.Resources[i]
        );
        AddColor("Color 0", resource.Color0, color => resource.Color0 = color);
        AddColor("Color 1", resource.Color1, color => resource.Color1 = color);
        AddColor("Color 2", resource.Color2, color => resource.Color2 = color);
        AddSlider("Pos X", position.Rect.X, value => position.Rect = position.Rect with { X = value });
        AddSlider("Pos Y", position.Rect.Y, value => position.Rect = position.Rect with { Y = value });
        AddSlider("Width", position.Rect.Width, value => position.Rect = position.Rect with { Width = value });
        AddSlider("Height", position.Rect.Height, value => position.Rect = position.Rect with { Height = value });

        Vector2 Next() => new(-Edge, -Top - row++ * RowHeight);

        void AddColor(string title, Color now, Action<Color> choose)
        {
            string[] names = [.. StickerChoices.Colors.Select(static choice => choice.Name)];
            AddChoice(screen, Next(), $"{title}: ", names, StickerChoices.Colors.FirstOrDefault(choice => choice.Color == now).Name, i =>
                choose(StickerChoices.Colors[i].Color)
            );
        }

        void AddSlider(string text, float value, Action<float> changed) =>
            DeveloperOverlay.AddSlider(screen, text, _topRight, Next(), value, changed);
    }

    private static void AddChoice(
        SceneObject screen,
        Vector2 distance,
        string title,
        IReadOnlyList<string> names,
        string? now,
        Action<int> choose
    )
    {
        var box = new DebugComboBox(title + now, [.. names.Select(name => title + name)])
        {
            SelectedItemIndex = names.ToList().IndexOf(now ?? ""),
        };
        box.Selection += chosen => choose(chosen.SelectedItemIndex);
        box.Show(DeveloperOverlay.AddText(screen, "", _topRight, distance), DebugComboBox.DropBoxPosition.Left);
    }
}
