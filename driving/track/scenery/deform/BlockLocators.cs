using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// The positions for decor on a block, and the model selected for each. Tools place the models, and the game uses the stored result.
/// </summary>
public sealed partial class BlockLocators : IAssetRefContainer, IBlockLocators
{
    public const float MinRotation = LocatorEncoding.MinRotation;
    public const float MaxRotation = LocatorEncoding.MaxRotation;
    public const float MinScale = LocatorEncoding.MinScale;
    public const float MaxScale = LocatorEncoding.MaxScale;
    public const string LocatorName = "_LOCATOR";
    public const string BarriersName = "Barrier";
    public const string ElectricalPolesName = "ElectricalPole";

    /// <summary>Two bytes for each position: visibility and rotation in the first, the scale in the second.</summary>
    [DtdEditorSerializeField]
    private readonly List<byte> _hideRotationScales = [];

    /// <summary>The old form of the next field. Cleared after loading.</summary>
    [DtdEditorSerializeField]
    private readonly List<SceneObject?> _models = [];

    [DtdEditorSerializeField]
    private readonly List<AssetRef<SceneObject>> _refModels = [];

    /// <summary>The placed models, and the template of each.</summary>
    [DtdSerializeField]
    private readonly List<BlockModel> _blockModels = [];

    [DtdSerializeField]
    private readonly List<AssetRef<SceneObject>> _blockModelSceneObjects = [];

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _refLeftBarrier = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _refRightBarrier = new();

    [DtdEditorSerializeField]
    private SceneObject? _leftBarrier;

    [DtdEditorSerializeField]
    private SceneObject? _rightBarrier;
    private int _currentLocator;

    internal Block Block { get; set; } = null!;

    public int Count => _refModels.Count;
    public int CurrentLocator => _currentLocator;

    /// <summary>Gets the kind of decor from a locator's name, for example "Barrier" from "Barrier_LOCATOR".</summary>
    public static bool GetBankName(string modelName, out string? name)
    {
        int mark = modelName.IndexOf(LocatorName, StringComparison.Ordinal);
        name = mark > 0 ? modelName[..mark] : null;
        return mark > 0;
    }

    /// <param name="rotation">About the vertical axis, in degrees.</param>
    public void Add(SceneObject? model, float rotation, float scale)
    {
        _hideRotationScales.AddRange([0, 0]);
        _refModels.Add(new AssetRef<SceneObject>());
        int index = Count - 1;
        SetModel(index, model);
        SetRotation(index, rotation);
        SetScale(index, scale);
    }

    /// <summary>Adds a position with a random model from a bank of alternative models, and with a random rotation and size.</summary>
    public void Add(IBank? bank) => Add(LocatorEncoding.Choose(bank, out float rotation, out float scale), rotation, scale);

    public static float GetRandomLocation(float rotationBias) => LocatorEncoding.GetRandomRotation(rotationBias);

    public static float GetRandomScale(float scaleBias) => LocatorEncoding.GetRandomScale(scaleBias);

    public SceneObject? GetModel(int index) => index < Count ? _refModels[index].Asset : null;

    public void SetModel(int index, SceneObject? model) => _refModels[index].Versionning(model);

    public float GetRotation(int index) => LocatorEncoding.GetRotation(_hideRotationScales, index);

    public void SetRotation(int index, float degrees) => LocatorEncoding.SetRotation(_hideRotationScales, index, degrees);

    public float GetScale(int index) => LocatorEncoding.GetScale(_hideRotationScales, index);

    public void SetScale(int index, float scale) => LocatorEncoding.SetScale(_hideRotationScales, index, scale);

    public bool IsVisible(int index) => LocatorEncoding.IsVisible(_hideRotationScales, index);

    public void SetVisible(int index, bool visible) => LocatorEncoding.SetVisible(_hideRotationScales, index, visible);

    /// <summary>Removes all positions and their decor, but keeps the selection of barriers.</summary>
    public void Clear()
    {
        _hideRotationScales.Clear();
        _models.Clear();
        _refModels.Clear();
        ClearPlaced();
    }

    /// <summary>Returns the indices of the locators on one side for one kind of decor, such as barriers.</summary>
    public List<int> FindLocatorIndexes(DeformLocation location, string bankName)
    {
        if (Block.SubBlocks is null)
            Block.Create(editor: false);
        return Block.SubBlocks is { } subBlocks ? LocatorEncoding.Find(subBlocks, Count, location, bankName) : [];
    }

    public bool TrySetModel(DeformLocation location, string bankName, SceneObject? model)
    {
        List<int> found = FindLocatorIndexes(location, bankName);
        foreach (int index in found)
            SetModel(index, model);
        return found.Count > 0;
    }

    public void SetBarrier(DeformLocation location, SceneObject? barrier)
    {
        TrySetModel(location, BarriersName, barrier);
        GetBarrierReference(location).Versionning(barrier);
    }

    public SceneObject? GetBarrier(DeformLocation location) => GetBarrierReference(location).Asset;

    /// <summary>Assigns the selected barriers to the barrier locators on both sides again.</summary>
    public void UpdateBarrier()
    {
        SetBarrier(DeformLocation.Left, GetBarrier(DeformLocation.Left));
        SetBarrier(DeformLocation.Right, GetBarrier(DeformLocation.Right));
    }

    /// <summary>Converts data from older versions.</summary>
    public void Versionning()
    {
        if (_leftBarrier != null)
            _refLeftBarrier.Versionning(_leftBarrier);
        if (_rightBarrier != null)
            _refRightBarrier.Versionning(_rightBarrier);
        _leftBarrier = null;
        _rightBarrier = null;
        if (_refModels.Count == 0)
            _refModels.AddRange(_models.Select(ToReference));
        _models.Clear();
        if (_blockModelSceneObjects.Count > 0)
            return;
        foreach (BlockModel placed in _blockModels)
        {
            _blockModelSceneObjects.Add(ToReference(placed.SceneObject));
            placed._SetSceneObject(null);
        }
    }

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        IEnumerable<AssetRef> references = [_refLeftBarrier, _refRightBarrier, .. _refModels, .. _blockModelSceneObjects];
        foreach (AssetRef reference in references)
            if (reference.Asset is not null)
                assetRefs.Add(reference);
    }

    /// <summary>Releases all templates.</summary>
    internal void ClearReferences()
    {
        Clear();
        _refLeftBarrier.Versionning(null);
        _refRightBarrier.Versionning(null);
    }

    private AssetRef<SceneObject> GetBarrierReference(DeformLocation location) =>
        location == DeformLocation.Left ? _refLeftBarrier : _refRightBarrier;

    private static AssetRef<SceneObject> ToReference(SceneObject? model)
    {
        var reference = new AssetRef<SceneObject>();
        reference.Versionning(model);
        return reference;
    }
}
