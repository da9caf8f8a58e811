/*
 * Shows a panel for editing the livery of the chosen sticker and keeps it in step with what is
 * edited. Each frame compares the sticker, its number of operations and the pending operation with
 * those the panel was built for, and rebuilds all controls if one differs. Commands for the livery
 * are on the left; settings of the pending operation are on the right and write straight into it.
 * A pending symmetry operation also follows the main camera.
 */
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

// The buttons are made anew when others are needed.
public sealed partial class StickerDebugger
{
    private const float Edge = 20f, Top = 30f, RowHeight = 50f, ColumnWidth = 250f;

    /// <summary>Metres.</summary>
    private const float SizeStep = 0.1f, Near = 0.1f, Far = 100f;

    /// <summary>Up to this height of the screen, buttons have their plain size.</summary>
    private const int PlainScreenHeight = 1080;

    /// <summary>
    /// Corners as fractions of the screen, with y going up, so rows further down have more negative
    /// offsets.
    /// </summary>
    private static readonly Vector2 _topLeft = new(0f, 1f), _topRight = new(1f, 1f);

    /// <summary>Of a picture that is laid on both sides, without perspective.</summary>
    private float _size = 1f;
    /// <summary>
    /// Kept here with the size rather than in the operation, so both survive a rebuild of the panel
    /// and carry over to the next symmetry sticker.
    /// </summary>
    private bool _isOrthographic;
    private SceneObject? _screen;
    /// <summary>
    /// What the open panel was built for, or null without a panel. The number of operations is
    /// enough, because the remove buttons show nothing but an index.
    /// </summary>
    private (Sticker Sticker, int Operations, IStickerOperation? Pending)? _shown;

    /// <summary>
    /// There is no step in between: a height of 1080 gives 1, and 1081 gives 2.
    /// </summary>
    public static float GetScreenUIFactor(int screenHeight) => screenHeight <= PlainScreenHeight ? 1f : 2f;

    protected override void OnFrame()
    {
        // Comes before the comparison, so that the picture follows the camera even in frames that
        // leave the panel as it is.
        if (PendingOperation is StickerSymmetryOperation both) PlaceFromCamera(both);
        (Sticker, int, IStickerOperation?)? wanted = _sticker != null ? (_sticker!, Description.Operations.Count, PendingOperation) : null;
        // Two nulls are equal as well, so nothing happens while there is no sticker.
        if (wanted == _shown) return;
        ClosePanel();
        // Has to follow ClosePanel, which resets this field.
        _shown = wanted;
        if (wanted is null) return;
        _screen = DeveloperOverlay.Open(nameof(StickerDebugger));
        _screen.GetComponent<Canvas>()!.ScaleFactor = GetScreenUIFactor(Screen.Height);
        ShowLivery(_screen);
        if (PendingOperation is StickerOperation placed) ShowPending(_screen, placed);
        else if (PendingOperation is StickerSymmetryOperation mirrored) ShowPending(_screen, mirrored);
    }

    /// <summary>
    /// Forgetting what was shown also makes the first frame after enabling build the panel again.
    /// </summary>
    protected override void OnDisable() => ClosePanel();

    private void ClosePanel()
    {
        DestroyNow(_screen);
        (_screen, _shown) = (null, null);
    }

    private void ShowLivery(SceneObject screen)
    {
        int row = 0;
        Add("Clear", Clear);
        foreach (StickerOperationType type in Enum.GetValues<StickerOperationType>()) Add($"Add {type}", () => AddPendingOperation(type));
        if (PendingOperation is not null)
        {
            Add("Validate", ValidatePendingOperation);
            Add("Cancel", CancelPendingOperation);
        }
        Add("Save On Disk", TextSerializeDescription);
        Add("Load From Disk", TextDeserializeDescription);
        Add("Add To Profile", AddToProfile);
        for (int i = 0; i < Description.Operations.Count; i++)
        {
            // A for loop has one variable for all its lambdas. Without this copy, each button of a
            // livery with 3 operations would pass 3, which is past the end.
            int index = i;
            DeveloperOverlay.AddButton(screen, $"Remove Op {i}", _topLeft, new Vector2(Edge + ColumnWidth, -Top - i * RowHeight),
                () => _sticker!.RemoveOperation(index));
        }

        // The row is counted up after use, so the offsets run -30, -80, -130 and so on.
        void Add(string text, Action pressed) =>
            DeveloperOverlay.AddButton(screen, text, _topLeft, new Vector2(Edge, -Top - row++ * RowHeight), pressed);
    }

    /// <summary>
    /// The handlers change the parts of the pending operation directly. They need not ask for a
    /// redraw, because Sticker draws pending operations anew in each frame.
    /// </summary>
    private static void ShowPending(SceneObject screen, StickerOperation placed)
    {
        int row = 0;
        StickerResource resource = placed.Resource;
        StickerPosition position = placed.Position;
        AddChoice(screen, Next(), "", StickerChoices.Resources, resource.ResourceName, i => resource.ResourceName = StickerChoices.Resources[i]);
        AddColor("Color 0", resource.Color0, color => resource.Color0 = color);
        AddColor("Color 1", resource.Color1, color => resource.Color1 = color);
        AddColor("Color 2", resource.Color2, color => resource.Color2 = color);
        // The rectangle is read again at each change, so a slider keeps what the others have set
        // meanwhile.
        AddSlider("Pos X", position.Rect.X, value => position.Rect = position.Rect with { X = value });
        AddSlider("Pos Y", position.Rect.Y, value => position.Rect = position.Rect with { Y = value });
        AddSlider("Width", position.Rect.Width, value => position.Rect = position.Rect with { Width = value });
        AddSlider("Height", position.Rect.Height, value => position.Rect = position.Rect with { Height = value });

        // Takes up a row with each call, so call it just once per control.
        Vector2 Next() => new(-Edge, -Top - row++ * RowHeight);

        void AddColor(string title, Color now, Action<Color> choose)
        {
            string[] names = [.. StickerChoices.Colors.Select(static choice => choice.Name)];
            // A colour that is not in the list gives a null name, and the box then shows the title
            // alone.
            AddChoice(screen, Next(), $"{title}: ", names, StickerChoices.Colors.FirstOrDefault(choice => choice.Color == now).Name, i => choose(StickerChoices.Colors[i].Color));
        }

        void AddSlider(string text, float value, Action<float> changed) =>
            DeveloperOverlay.AddSlider(screen, text, _topRight, Next(), value, changed);
    }

    /// <summary>The picture lies where the camera looks, and its mirror image on the other side.</summary>
    private void ShowPending(SceneObject screen, StickerSymmetryOperation placed)
    {
        int row = 0;
        // The left side stands for both in the display, and each choice is written to both to keep
        // them alike.
        AddChoice(screen, Next(), "", StickerChoices.Resources, placed.Left.Resource.ResourceName,
            i => placed.Left.Resource.ResourceName = placed.Right.Resource.ResourceName = StickerChoices.Resources[i]);
        AddChoice(screen, Next(), "Color: ", [.. StickerChoices.Colors.Select(static choice => choice.Name)],
            StickerChoices.Colors.FirstOrDefault(choice => choice.Color == placed.Left.Resource.Color).Name,
            i => placed.Left.Resource.Color = placed.Right.Resource.Color = StickerChoices.Colors[i].Color);
        AddChoice(screen, Next(), "", ["Perspective", "Orthographic"], _isOrthographic ? "Orthographic" : "Perspective", i => _isOrthographic = i == 1);
        DeveloperOverlay.AddButton(screen, "Size +", _topRight, Next(), () => _size += SizeStep);
        DeveloperOverlay.AddButton(screen, "Size -", _topRight, Next(), () => _size = MathF.Max(_size - SizeStep, 0f));

        Vector2 Next() => new(-Edge, -Top - row++ * RowHeight);
    }

    /// <summary>
    /// Converts the camera's position and directions to the car's own space, so the picture keeps
    /// its place on the body wherever the car stands or turns.
    /// </summary>
    private void PlaceFromCamera(StickerSymmetryOperation placed)
    {
        if (_sticker == null || Camera.Main is not { } camera) return;
        Transform car = _sticker!.Transform, eye = camera.Transform;
        (Vector3 position, Vector3 forward, Vector3 up) =
            (car.InverseTransformPoint(eye.Position), car.InverseTransformDirection(eye.Forward), car.InverseTransformDirection(eye.Up));
        // Half the size is passed on: the starting size of 1 gives 0.5.
        if (_isOrthographic) placed.SetOrthoPosition(position, forward, up, _size * 0.5f, Near, Far);
        else placed.SetPerspectivePosition(position, forward, up, camera.FieldOfView, (float)Screen.Width / Screen.Height, Near, Far);
        placed._SetDirty();
    }

    private static void AddChoice(SceneObject screen, Vector2 distance, string title, IReadOnlyList<string> names, string? now, Action<int> choose)
    {
        // The items carry the title but keep the order of the names, so an index fits both. A name
        // that is null or not found gives -1.
        var box = new DebugComboBox(title + now, [.. names.Select(name => title + name)]) { SelectedItemIndex = names.ToList().IndexOf(now ?? "") };
        // Attached after the first selection is set, so that opening the box can't call the
        // handler and change the sticker.
        box.Selection += chosen => choose(chosen.SelectedItemIndex);
        box.Show(DeveloperOverlay.AddText(screen, "", _topRight, distance), DebugComboBox.DropBoxPosition.Left);
    }
}
