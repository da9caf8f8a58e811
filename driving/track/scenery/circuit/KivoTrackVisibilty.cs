using Zorvik.Graphics;
using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>
/// Hides the sections of a circuit, called trunks, that aren't visible from the camera's position. Everything is shown for flying cameras and on a
/// split screen.
/// </summary>
public sealed class KivoTrackVisibilty : TrackVisibility
{
    /// <summary>The maximum height of the camera above the road for hiding trunks, in metres. Car cameras are lower.</summary>
    private const float MaxCameraHeight = 6f;

    /// <summary>For each block, the indices of the trunks that aren't visible from it.</summary>
    [DtdSerializeField]
    private List<List<int>> _hiddenBlocks = [];
    private readonly List<bool> _desactivedRootMeshes = [];
    private Transform? _rootBlockMeshes;

    public List<List<int>> HiddenBlocks => _hiddenBlocks;

    /// <summary>Resets the lists if the number of blocks has changed.</summary>
    public void UpdateHiddenBlocks()
    {
        int count = Track!.Blocks.Count;
        if (_hiddenBlocks.Count != count)
            _hiddenBlocks = [.. Enumerable.Range(0, count).Select(static _ => new List<int>())];
    }

    public override void OnEnable()
    {
        base.OnEnable();
        if (TrackTools.EditorMode)
            UpdateHiddenBlocks();
    }

    public override void Initialize()
    {
        base.Initialize();
        _desactivedRootMeshes.Clear();
        for (int i = 0; i < Track!.Blocks.Count; i++)
            _desactivedRootMeshes.Add(false);
        _rootBlockMeshes = new KivoTrackTrunks(Track).Root?.Transform;
    }

    public override void Update(Vector3 position, Vector3 forward)
    {
        base.Update(position, forward);
        for (int i = 0; i < _desactivedRootMeshes.Count; i++)
            _desactivedRootMeshes[i] = false;
        int block = CameraNearestBlockIndex;
        if (block < _hiddenBlocks.Count && IsNearRoad(position) && !GraphicsQualityManager.IsScreenShared)
            foreach (int hidden in _hiddenBlocks[block])
                if (hidden < _desactivedRootMeshes.Count)
                    _desactivedRootMeshes[hidden] = true;
        if (_rootBlockMeshes == null)
            return;
        for (int i = 0; i < Math.Min(_rootBlockMeshes.ChildCount, _desactivedRootMeshes.Count); i++)
        {
            SceneObject trunk = _rootBlockMeshes.GetChild(i).SceneObject;
            if (trunk.ActiveSelf == _desactivedRootMeshes[i])
                trunk.SetActive(!_desactivedRootMeshes[i]);
        }
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        _desactivedRootMeshes.Clear();
    }

    private bool IsNearRoad(Vector3 position)
    {
        RoadArc arc = Track!.RoadGraph.Arcs[CameraLocation.ArcIndex];
        Vector3 away = position - CameraLocation.Position;
        float time = CameraLocation.BezierTime;
        float wide = MathF.Max(
            arc.GetLeftRoadAbsoluteWidth(time) + arc.GetLeftRoadSideAbsoluteWidth(time),
            arc.GetRightRoadAbsoluteWidth(time) + arc.GetRightRoadSideAbsoluteWidth(time)
        );
        return away.Y < MaxCameraHeight && away.X * away.X + away.Z * away.Z < wide * wide;
    }
}
