/*
 * Builds the cables strung between utility poles on each side of the road. Deform() empties the
 * block's list of poles, lets the base class run the per-model Deform, which fills it with
 * attachment points in world space, and then joins consecutive poles and the nearest poles of both
 * neighbouring blocks. Neighbours are read from the shared per-side lists, so a block without
 * poles at that moment gets no connection. FindCache keeps one cable mesh and set of attachment
 * points per template. Create must come first, because it sets up the cache and the pool of poles.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Creates the cables between utility poles, also across blocks. Other deformers draw the poles.</summary>
public partial class ElectricalPolesDeformer : PivotDeformer
{
    public const string ElectricalPoleName = "ElectricalPole";
    public const string ElectricalPoleName0 = "ElectricalPole_0";
    public const string ElectricalPoleName1 = "ElectricalPole_1";

    private const int PoolSize = 256;
    /// <summary>
    /// Only the initial capacity of a list; GetPole adds more poles when an index is higher.
    /// </summary>
    private const int PolesOfBlock = 4;

    /// <summary>The poles of each block, for the left and right side.</summary>
    private readonly Dictionary<IDeformedBlock, List<Pole>>[] _poles =
    [
        [],
        [],
    ];

    /// <summary>Cached data for each template; null for objects that aren't poles.</summary>
    private Dictionary<SceneObject, ElectricalPoleCache?> _cache = [];
    private ObjectPool<Pole> _polesPool = new(0);

    /// <summary>The points at which a pole's cables are attached.</summary>
    public sealed class Pole : IResetable
    {
        public const int CableCount = 8;

        /// <summary>The attachment points in world space.</summary>
        public readonly Vector3[] CablePositions = new Vector3[CableCount];
        public readonly BlockModel?[] CableModels = new BlockModel?[CableCount];
        public readonly ElectricalPoleCache?[] Cache = new ElectricalPoleCache?[CableCount];

        /// <summary>
        /// CableModels alone decides whether an attachment is in use, so the other two arrays may
        /// keep old values. TryCreateCables reads them only after checking CableModels.
        /// </summary>
        public void Reset() => Array.Clear(CableModels);
    }

    /// <summary>The shared data of all poles with the same model.</summary>
    public sealed class ElectricalPoleCache
    {
        /// <summary>The index of each cable, and its attachment point on the model.</summary>
        public readonly List<int> Indexs = [];
        public readonly List<Vector3> Positions = [];
        public MeshData Mesh = null!;
        public Material?[] Materials = [];
    }

    public override void Create(IDeformedTrack track)
    {
        base.Create(track);
        _cache = new Dictionary<SceneObject, ElectricalPoleCache?>(ReferenceEqualityComparer.Instance);
        _polesPool = new ObjectPool<Pole>(PoolSize);
    }

    /// <summary>
    /// Empties the lists but keeps their dictionary entries. Neighbours that are deformed later
    /// find an empty list and create no cable to this block.
    /// </summary>
    public override void ReleaseBlock(IDeformedBlock block)
    {
        foreach (Dictionary<IDeformedBlock, List<Pole>> side in _poles)
            if (side.TryGetValue(block, out List<Pole>? poles))
                ClearPoles(poles);
    }

    public void ClearPoles(List<Pole> poles)
    {
        foreach (Pole pole in poles)
            _polesPool.Store(pole);
        poles.Clear();
    }

    public List<Pole> GetPoles(IDeformedBlock block) => GetPoles(block, Location, PolesOfBlock);

    public List<Pole> GetPoles(IDeformedBlock block, DeformLocation location, int capacity)
    {
        Dictionary<IDeformedBlock, List<Pole>> side = _poles[location == DeformLocation.Left ? 0 : 1];
        if (!side.TryGetValue(block, out List<Pole>? poles))
        {
            poles = new List<Pole>(capacity);
            side.Add(block, poles);
        }
        return poles;
    }

    public Pole GetPole(int index) => GetPole(Block, index, Location);

    /// <summary>
    /// Fills gaps up to the index: asking for index 2 in an empty list adds three poles. Poles
    /// added only as filler have no cable models and so get no cables. The index matches the pole's
    /// number only until Deform() reverses the left list.
    /// </summary>
    public Pole GetPole(IDeformedBlock block, int poleIndex, DeformLocation location)
    {
        List<Pole> poles = GetPoles(block, location, PolesOfBlock);
        while (poles.Count <= poleIndex)
            poles.Add(_polesPool.New());
        return poles[poleIndex];
    }

    /// <summary>
    /// Accepts models of a single side only, because poles are stored per side. The result stays
    /// false even if addModel is true, as this class doesn't draw the pole itself.
    /// </summary>
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel =
            Part == DeformPart.RoadSide
            && Location != DeformLocation.LeftRight
            && model.IsLocatorChild
            && model.Name.Contains(ElectricalPoleName, StringComparison.Ordinal);
        return false;
    }

    /// <summary>Returns the number after the last underscore of a name, or -1 if there is none.</summary>
    public static int GetIndex(string name) =>
        int.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), System.Globalization.CultureInfo.InvariantCulture, out int index) ? index : -1;

    /// <summary>
    /// The two constants give the same result as parsing, without the work. A name without a
    /// number, such as "ElectricalPole", gives -1, and Deform then stores no pole.
    /// </summary>
    public static int GetPoleIndex(string name) =>
        name switch
        {
            ElectricalPoleName0 => 0,
            ElectricalPoleName1 => 1,
            _ => GetIndex(name),
        };

    public override void Deform()
    {
        if (!Dynamic || Part != DeformPart.RoadSide || Location == DeformLocation.LeftRight)
            return;
        List<Pole> poles = GetPoles(Block);
        // This is the same list that GetPole fills during base.Deform(), so old poles must go
        // first or they would be joined again.
        ClearPoles(poles);
        base.Deform();
        if (poles.Count == 0)
            return;

        // On the left side, the poles are numbered against the direction of the track.
        if (Location == DeformLocation.Left)
            poles.Reverse();
        // This block's pole is passed first because the cable is attached to the first pole's
        // model and placed relative to this block. After the reversal, poles[0] is the one next to
        // the previous block on either side.
        if (Block.Previous is { } previous && GetPoles(previous) is [.., var before])
            TryCreateCables(poles[0], before);
        if (Block.Next is { } next && ReachesTo(next) && GetPoles(next) is [var after, ..])
            TryCreateCables(poles[^1], after);
        for (int i = 0; i + 1 < poles.Count; i++)
            TryCreateCables(poles[i], poles[i + 1]);
    }

    /// <summary>Stores the attachment points of a pole's cables.</summary>
    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (string.IsNullOrEmpty(model.BankName) || FindCache(model) is not { } cache)
            return;
        // Keeps LocatorEncoding.HideInLandmarks from testing this pole against landmarks. It is
        // set before the index check, so it also applies to poles without a usable number.
        if (model.Locator is { } locator)
            locator.DisableLandmarkVisibility = true;
        int index = GetPoleIndex(model.BankName);
        if (index < 0)
            return;
        Pole pole = GetPole(index);
        // The position is relative to the block. Adding the block's position makes points of
        // different blocks comparable; CreateCable subtracts it again.
        Matrix4x4 place = Matrix4x4.Compose(position + Block.Transform!.Position, rotation, scale);
        for (int i = 0; i < cache.Indexs.Count; i++)
        {
            int cable = cache.Indexs[i];
            pole.CablePositions[cable] = place.MultiplyPoint3x4(cache.Positions[i]);
            pole.CableModels[cable] = model;
            pole.Cache[cable] = cache;
        }
    }

    /// <summary>Returns whether this block creates the cables to the next block.</summary>
    protected virtual bool ReachesTo(IDeformedBlock next) => true;

    /// <summary>Creates cables between two poles, for attachment points with the same index.</summary>
    public void TryCreateCables(Pole pole1, Pole pole2)
    {
        // Indices used by only one of the poles are skipped. The first pole's cache supplies the
        // mesh and material.
        for (int i = 0; i < Pole.CableCount; i++)
            if (pole1.CableModels[i] is { } model && pole2.CableModels[i] is not null)
                CreateCable(model, pole1.Cache[i]!, pole1.CablePositions[i], pole2.CablePositions[i]);
    }

    private ElectricalPoleCache? FindCache(BlockModel model)
    {
        SceneObject template = model.SceneObject!;
        if (_cache.TryGetValue(template, out ElectricalPoleCache? cache))
            return cache;
        // Objects that aren't poles are cached as null, so the environment is searched once per
        // template. Changed cable settings take effect only after Create replaces the cache.
        if (Block.Track.Environment?.FindElectricalPole(template.Transform.Root.SceneObject) is { } pole)
        {
            cache = new ElectricalPoleCache
            {
                Mesh = CreateCable(
                    pole.CableRadius,
                    pole.CableGravity,
                    pole.CableUvTileOffset,
                    length: 1f,
                    radialSegments: 3,
                    heightSegments: 15
                ),
                Materials = [pole.CableMaterial],
            };
            foreach (Transform end in template.Transform)
            {
                // The child's name selects the cable: a name ending in "_3" is joined to "_3" on
                // the next pole. Numbers outside 0 to 7 would overrun the arrays of Pole.
                int cable = GetIndex(end.SceneObject.Name);
                if (cable is < 0 or >= Pole.CableCount)
                    continue;
                cache.Indexs.Add(cable);
                cache.Positions.Add(end.LocalPosition);
            }
        }
        _cache.Add(template, cache);
        return cache;
    }
}
