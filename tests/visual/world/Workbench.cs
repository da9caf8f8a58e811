/*
 * Runs the track editor's block inspector inside the game, as text driven by keys. Open creates
 * the component and passes it to SubBlockModelsEditor as its InspectorUI. In a frame with a
 * deformed track, OnFrame handles the keys, then calls SubBlocksGUI, which calls back into
 * PrefixLabel, IntPopup and the others; these append to _text and change the chosen property. The
 * number of popups counted in one frame limits the choice of property in the next. Bends, tilts
 * and moves go through Change, so that they can be undone.
 */
using System.Text;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.Visual.World;

/// <summary>
/// Edits a track with the keyboard. Page Up and Page Down select a block, and the arrow keys change its properties. For the other keys, see OnFrame
/// and HandleGeneratorKeys.
/// </summary>
internal sealed class Workbench : Engine.Component, InspectorUI
{
    /// <summary>
    /// The change for one key press: curvature, slope and sideways distance.
    /// </summary>
    private const float Bend = 10f;
    private const float Tilt = 2f;
    private const float Shift = 8f;

    private readonly StringBuilder _text = new();
    private SubBlockModelsEditor _editor = null!;
    private DtdUndoRedo _undo = null!;
    private Transform _mark = null!;
    private SceneObject? _shapes;
    private Label _label = null!;
    private int _block;
    private int _field;
    /// <summary>
    /// Counts the popups while the inspector is drawn. Between frames it holds the total of the
    /// last drawing.
    /// </summary>
    private int _fields;
    private bool _isChanged;

    public Track Track { get; private set; } = null!;

    /// <summary>
    /// Call this only when the track has its scene object, since the undo handler is attached to
    /// it. IsEditor stays on until the component is destroyed.
    /// </summary>
    public static void Open(Track track, SceneObject mark)
    {
        TrackTools.IsEditor = true;
        var bench = new SceneObject("Workbench").AddComponent<Workbench>();
        bench.Track = track;
        bench._mark = mark.Transform;
        bench._editor = new SubBlockModelsEditor(track, bench);
        bench._undo = track.SceneObject!.AddComponent<DtdComponentUndoHandler>().UndoRedo;
        bench._label = UiKit
            .Text(UiKit.Screen("Workbench"), UiStyle.Small, "", alignment: UiAnchor.TopLeft)
            .At(UiAnchor.TopLeft, 40f, -32f, 900f, 700f);
    }

    public void BeginHorizontal() => _text.AppendLine();

    public void PrefixLabel(string label) => _text.Append(label).Append(": ");

    /// <summary>
    /// There is only one flag, so a check must end before the next begins.
    /// </summary>
    public void BeginChangeCheck() => _isChanged = false;

    public bool EndChangeCheck() => _isChanged;

    public void EndHorizontal() { }

    /// <summary>
    /// Popups are known only by their order of drawing: the one whose number equals _field is shown
    /// in brackets and reacts to the arrow keys. The selected value is used as an index into
    /// displayedOptions.
    /// </summary>
    public int IntPopup(int selectedValue, string[] displayedOptions, int[] optionValues)
    {
        bool isChosen = _fields++ == _field;
        if (isChosen && displayedOptions.Length > 0 && (Keyboard.WasPressed(Key.RightArrow) || Keyboard.WasPressed(Key.LeftArrow)))
        {
            // Left adds the length minus one, which steps back without going below zero: with four
            // options, 0 becomes (0 + 3) % 4 = 3. A negative value, shown as "-", counts as 0
            // here.
            int step = Keyboard.WasPressed(Key.RightArrow) ? 1 : displayedOptions.Length - 1;
            selectedValue = (Math.Max(0, selectedValue) + step) % displayedOptions.Length;
            _isChanged = true;
        }
        string value = selectedValue < 0 ? "-" : displayedOptions[selectedValue];
        _text.Append(isChosen ? $"[{value}] " : $" {value}  ");
        return selectedValue;
    }

    protected override void OnDestroy() => TrackTools.IsEditor = false;

    protected override void OnFrame()
    {
        // Set here as well as at the end, because the method returns early while the track isn't
        // deformed, and progress would not show then.
        if (TrackTools.Progress is { } progress)
            _label.Text = progress;
        if (Keyboard.WasPressed(Key.Z))
            _undo.UndoState();
        if (Keyboard.WasPressed(Key.Y))
            _undo.RedoState();
        if (Scenes.FindComponent<TrackGenerator>() is { } generator)
            HandleGeneratorKeys(generator);
        if (Keyboard.WasPressed(Key.G))
            ShowShapes();
        if (Keyboard.WasPressed(Key.P))
            BlockLocators.RebuildLocators(Track);
        // Undo, the generator and the shapes work without a finished track, so their keys are
        // handled above. Everything below needs a block with a valid spline.
        if (Track.Blocks.Count == 0 || !Track.Deformer.Deformed)
            return;
        // The list can have become shorter since the last frame, so the old index is limited
        // first: block 9 of 6 becomes 5.
        _block = Choose(Math.Min(_block, Track.Blocks.Count - 1), Track.Blocks.Count, Key.PageUp, Key.PageDown);
        // Must run before _fields is reset below, as it needs the last frame's total. If the new
        // block has fewer properties, the index wraps: 5 of 3 becomes 2.
        _field = Choose(_field, _fields, Key.DownArrow, Key.UpArrow);
        Block block = Track.Blocks[_block];
        if (Steps(Key.Period, Key.Comma) is var bend and not 0)
        {
            Change("Bend", () =>
                SplineTransformer.SetWorldCurvature(block.SplineArc, SplineTransformer.GetWorldCurvature(block.SplineArc) - bend * Bend)
            );
        }
        if (Steps(Key.Equals, Key.Minus) is var tilt and not 0)
        {
            Change("Tilt", () =>
                SplineTransformer.SetWorldSlope(block.SplineArc, SplineTransformer.GetWorldSlope(block.SplineArc) + tilt * Tilt)
            );
        }
        if (Steps(Key.L, Key.J) is var aside and not 0)
        {
            // The cross product with Up is horizontal, so the move doesn't change the node's
            // height.
            Vector3 right = Vector3.Cross(Vector3.Up, -block.TangentOut.Normalized);
            Change("Move", () => SplineTransformer.SetPosition(block.TargetNode, block.TargetNode.Position + right * (aside * Shift)));
        }
        _fields = 0;
        _text.Clear().Append($"Block {_block}, {_undo.CurrentState} changes");
        _editor.SubBlocksGUI(block, [block]);
        if (TrackTools.Progress is { } work)
            _text.AppendLine().Append(work);
        _label.Text = _text.ToString();
        _mark.Position = block.GetBezier().GetPosition(0.5f) + Vector3.Up * 12f;
    }

    /// <summary>
    /// Works as a switch: the second press destroys the shapes, and clearing the field lets the
    /// third create them anew.
    /// </summary>
    private void ShowShapes()
    {
        if (_shapes is { } shown)
        {
            DestroyNow(shown);
            _shapes = null;
            return;
        }
        if (Track.GetComponent<TrackRoadSignage>() is { } signs)
            signs.ShowGizmos = true;
        _shapes = Gizmos.Show("Shapes", Track.SceneObject!.Transform, ((IComponent)Track).OnDrawDebug);
    }

    private void HandleGeneratorKeys(TrackGenerator generator)
    {
        if (Keyboard.WasPressed(Key.C))
            generator.Advanced.StartCloseTrack();
        if (Keyboard.WasPressed(Key.H))
            generator.ApplySlope();
        if (Keyboard.WasPressed(Key.B))
            generator.ApplySubBlocks();
        if (generator.FindTrack() is not { } track)
            return;
        // The keys above need only the generator. Those below need a track too, and the decor
        // tests get the selected block as their source.
        DecorTrackGenerator decor = generator.Decor;
        decor.TestSourceBlock = _block;
        if (Keyboard.WasPressed(Key.V))
            decor.TestHoles(track);
        if (Keyboard.WasPressed(Key.F))
            decor.TestFillHoles(track);
        if (Keyboard.WasPressed(Key.M))
            decor.TestMountain2(track);
        if (!Keyboard.WasPressed(Key.X))
            return;
        if (decor.IsRunning)
            decor.StopGenerate();
        else
            decor.TestDirectPop(track);
    }

    /// <summary>
    /// The state must be recorded before the change, or undo would bring back the changed track.
    /// </summary>
    private void Change(string name, Action change)
    {
        Track.UndoRecord(name);
        change();
    }

    /// <summary>
    /// Gives 1, -1 or 0. Pressing both keys at once cancels out.
    /// </summary>
    private static int Steps(Key more, Key less) => (Keyboard.WasPressed(more) ? 1 : 0) - (Keyboard.WasPressed(less) ? 1 : 0);

    /// <summary>
    /// Wraps at both ends: with 6 entries, previous leads from 0 to (0 + 5) % 6 = 5. An empty list
    /// gives 0, which also avoids a division by zero.
    /// </summary>
    private static int Choose(int present, int count, Key next, Key previous) =>
        count == 0 ? 0 : (present + (Keyboard.WasPressed(next) ? 1 : 0) + (Keyboard.WasPressed(previous) ? count - 1 : 0)) % count;
}
