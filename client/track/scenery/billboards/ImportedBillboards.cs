namespace Zorvik.Graphics.Billboard.Import
{
    /// <summary>A billboard's mesh as models from files bring it.</summary>
    public sealed class BillboardMesh : TrackCommon.BillboardMesh;

    /// <summary>What holds such meshes, as models from files bring it.</summary>
    public sealed class BillboardMeshContainer : TrackCommon.BillboardMeshContainer;
}

namespace Zorvik.Graphics.Billboard
{
    /// <summary>The name under which the game's circuits hold it.</summary>
    public sealed class BillboardTrackManager : TrackCommon.BillboardTrackManager;
}
