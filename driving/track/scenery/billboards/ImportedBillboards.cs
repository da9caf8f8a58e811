namespace Zorvik.Graphics.Billboard.Import
{
    /// <summary>A billboard in an imported model.</summary>
    public sealed class BillboardMesh : TrackCommon.BillboardMesh;

    /// <summary>The billboards of an imported model.</summary>
    public sealed class BillboardMeshContainer : TrackCommon.BillboardMeshContainer;
}

namespace Zorvik.Graphics.Billboard
{
    /// <summary>Manages the billboards along the game's circuits.</summary>
    public sealed class BillboardTrackManager : TrackCommon.BillboardTrackManager;
}
