namespace Zorvik.Graphics.Billboard.Import
{
    /// <summary>The type of billboards in imported models.</summary>
    public sealed class BillboardMesh : TrackCommon.BillboardMesh;

    /// <summary>The type of billboard containers in imported models.</summary>
    public sealed class BillboardMeshContainer : TrackCommon.BillboardMeshContainer;
}

namespace Zorvik.Graphics.Billboard
{
    /// <summary>The type of billboard managers in the game's circuits.</summary>
    public sealed class BillboardTrackManager : TrackCommon.BillboardTrackManager;
}
