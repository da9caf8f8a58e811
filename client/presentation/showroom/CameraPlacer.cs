using System.Collections;
using Zorvik.Common;

namespace DeduzazovudIrad;

/// <summary>
/// Takes pictures of a car from stored positions. With the left Shift key held, the arrow keys step through the positions, C adds the current
/// position, and S takes a picture from each position.
/// </summary>
public sealed class CameraPlacer : Component
{
    private const float SecondsBetweenScreenshots = 0.5f;

    [Authored]
    internal CameraCloseUp? _camera;

    [Authored]
    internal List<CameraConfig> _cameraPositions = [];

    [Authored]
    internal int index;

    /// <summary>Removes the positions that are marked for deletion.</summary>
    public void CleanPositions() => _cameraPositions.RemoveAll(static place => place.delete);

    protected override void OnFrame()
    {
        if (!Keyboard.IsHeld(Key.LeftShift))
            return;
        if (Keyboard.WasPressed(Key.LeftArrow))
            Step(index > 0 ? index - 1 : _cameraPositions.Count - 1);
        if (Keyboard.WasPressed(Key.RightArrow))
            Step(index + 1 < _cameraPositions.Count ? index + 1 : 0);
        if (Keyboard.WasPressed(Key.C) && _camera != null)
            _cameraPositions.Add(new CameraConfig { position = _camera.Transform.LocalPosition });
        if (Keyboard.WasPressed(Key.S))
            StartRoutine(TakeScreenshots());
    }

    private void Step(int place)
    {
        index = place;
        if (_camera != null && (uint)place < (uint)_cameraPositions.Count)
            _camera.ForcePosition(_cameraPositions[place].position);
        else
            Logger.Log(nameof(CameraPlacer), "Camera position is dirty please click on [CLEAN]");
    }

    /// <summary>Takes a picture from each position. The files are numbered, because new positions all have the same name.</summary>
    private IEnumerator TakeScreenshots()
    {
        if (_camera == null || _camera.GetComponent<Engine.Camera>() is not { } eye)
            yield break;
        for (int i = 0; i < _cameraPositions.Count; i++)
        {
            Step(i);
            HighResScreenshotTool.Capture(
                eye,
                Screen.Width,
                Screen.Height,
                transparent: false,
                null,
                $"{i + 1} {_cameraPositions[i].name}.png"
            );
            yield return new WaitSeconds(SecondsBetweenScreenshots);
        }
    }

    /// <summary>A position relative to the camera's parent.</summary>
    [Storable]
    public sealed class CameraConfig
    {
        [Authored]
        public string name = "New Position";

        [Authored]
        public Vector3 position;

        /// <summary>Whether <see cref="CleanPositions"/> removes the position.</summary>
        [Authored]
        public bool delete;
    }
}
