using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// The places on a block where decor may stand, and what was chosen for each: a template marks them by the names of its objects. Tools choose
/// and note where everything stands; the game puts it there again.
/// </summary>
public sealed partial class BlockLocators : IAssetRefContainer
{
    public const float MinRotation = 0f, MaxRotation = 360f;
    public const float MinScale = 0.5f, MaxScale = 2f;
    public const string LocatorName = "_LOCATOR";
    public const string BarriersName = "Barrier";
    public const string ElectricalPolesName = "ElectricalPole";

    /// <summary>The upper bit of a place's first byte; the others turn it.</summary>
    private const byte HiddenBit = 0x80, MaxRotationCode = 0x7F, MaxScaleCode = 0xFF;

    /// <summary>Two bytes for each place: hidden and turned, then its size.</summary>
    [DtdEditorSerializeField] private readonly List<byte> _hideRotationScales = [];

    /// <summary>The former form of the next one, emptied after loading.</summary>
    [DtdEditorSerializeField] private readonly List<SceneObject?> _models = [];
    [DtdEditorSerializeField] private readonly List<AssetRef<SceneObject>> _refModels = [];

    /// <summary>What was placed, and the template of each.</summary>
    [DtdSerializeField] private readonly List<BlockModel> _blockModels = [];
    [DtdSerializeField] private readonly List<AssetRef<SceneObject>> _blockModelSceneObjects = [];
    [DtdSerializeField] private readonly AssetRef<SceneObject> _refLeftBarrier = new(), _refRightBarrier = new();
    [DtdEditorSerializeField] private SceneObject? _leftBarrier, _rightBarrier;
    private int _currentLocator;

    internal Block Block { get; set; } = null!;

    public int Count => _refModels.Count;
    public int CurrentLocator => _currentLocator;

    /// <summary>What may stand at a locator: the part of its name before the mark. False without one.</summary>
    public static bool GetBankName(string modelName, out string? name)
    {
        int mark = modelName.IndexOf(LocatorName, StringComparison.Ordinal);
        name = mark > 0 ? modelName[..mark] : null;
        return mark > 0;
    }

    /// <param name="rotation">About the vertical, in degrees.</param>
    public void Add(SceneObject? model, float rotation, float scale)
    {
        _hideRotationScales.AddRange([0, 0]);
        _refModels.Add(new AssetRef<SceneObject>());
        int index = Count - 1;
        SetModel(index, model);
        SetRotation(index, rotation);
        SetScale(index, scale);
    }

    /// <summary>Any object of a bank, each turned and sized a little differently.</summary>
    public void Add(IBank? bank)
    {
        bool hasObjects = bank is { Objects.Count: > 0 };
        Add(hasObjects ? bank!.Objects[Random.Shared.Next(bank.Objects.Count)] : null,
            GetRandomLocation(hasObjects ? bank!.RotationBias : 0f), GetRandomScale(hasObjects ? bank!.ScaleBias : 0f));
    }

    /// <summary>Up to half the range to either side, in degrees.</summary>
    public static float GetRandomLocation(float rotationBias)
    {
        float rotation = (Random.Shared.NextSingle() - 0.5f) * rotationBias;
        return rotation < 0f ? rotation + MaxRotation : rotation;
    }

    public static float GetRandomScale(float scaleBias) => 1f + (Random.Shared.NextSingle() - 0.5f) * scaleBias;

    public SceneObject? GetModel(int index) => index < Count ? _refModels[index].Asset : null;
    public void SetModel(int index, SceneObject? model) => _refModels[index].Versionning(model);

    public float GetRotation(int index) =>
        Utils.ClampedIntervalLerp(_hideRotationScales[2 * index] & MaxRotationCode, 0f, MaxRotationCode, MinRotation, MaxRotation);

    public void SetRotation(int index, float degrees) => _hideRotationScales[2 * index] = (byte)((_hideRotationScales[2 * index] & HiddenBit)
        | (int)Utils.ClampedIntervalLerp(degrees, MinRotation, MaxRotation, 0f, MaxRotationCode));

    public float GetScale(int index) => Utils.ClampedIntervalLerp(_hideRotationScales[2 * index + 1], 0f, MaxScaleCode, MinScale, MaxScale);

    public void SetScale(int index, float scale) =>
        _hideRotationScales[2 * index + 1] = (byte)Utils.ClampedIntervalLerp(scale, MinScale, MaxScale, 0f, MaxScaleCode);

    public bool IsVisible(int index) => (_hideRotationScales[2 * index] & HiddenBit) == 0;

    public void SetVisible(int index, bool visible) => _hideRotationScales[2 * index] =
        (byte)(visible ? _hideRotationScales[2 * index] & MaxRotationCode : _hideRotationScales[2 * index] | HiddenBit);

    /// <summary>Barriers stay.</summary>
    public void Clear()
    {
        _hideRotationScales.Clear();
        _models.Clear();
        _refModels.Clear();
        ForgetPlaced();
    }

    /// <summary>The places on one side for things of a kind, such as barriers.</summary>
    public List<int> FindLocatorIndexes(DeformLocation location, string bankName)
    {
        var found = new List<int>();
        if (Block.SubBlocks is null) Block.Create(editor: false);
        if (Block.SubBlocks is not { } subBlocks) return found;
        List<BlockModel> locators = subBlocks.GetLocatorModels();
        for (int i = 0; i < Math.Min(Count, locators.Count); i++)
            if (locators[i].DeformLocation == location && locators[i].BankName?.StartsWith(bankName, StringComparison.Ordinal) == true) found.Add(i);
        return found;
    }

    public bool TrySetModel(DeformLocation location, string bankName, SceneObject? model)
    {
        List<int> found = FindLocatorIndexes(location, bankName);
        foreach (int index in found) SetModel(index, model);
        return found.Count > 0;
    }

    public void SetBarrier(DeformLocation location, SceneObject? barrier)
    {
        TrySetModel(location, BarriersName, barrier);
        BarrierAt(location).Versionning(barrier);
    }

    public SceneObject? GetBarrier(DeformLocation location) => BarrierAt(location).Asset;

    /// <summary>Puts the barriers at their places once more.</summary>
    public void UpdateBarrier()
    {
        SetBarrier(DeformLocation.Left, GetBarrier(DeformLocation.Left));
        SetBarrier(DeformLocation.Right, GetBarrier(DeformLocation.Right));
    }

    /// <summary>Moves what older data holds to where it belongs now.</summary>
    public void Versionning()
    {
        if (_leftBarrier != null) _refLeftBarrier.Versionning(_leftBarrier);
        if (_rightBarrier != null) _refRightBarrier.Versionning(_rightBarrier);
        (_leftBarrier, _rightBarrier) = (null, null);
        if (_refModels.Count == 0) _refModels.AddRange(_models.Select(ToReference));
        _models.Clear();
        if (_blockModelSceneObjects.Count > 0) return;
        foreach (BlockModel placed in _blockModels)
        {
            _blockModelSceneObjects.Add(ToReference(placed.SceneObject));
            placed._SetSceneObject(null);
        }
    }

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        foreach (AssetRef reference in (IEnumerable<AssetRef>)[_refLeftBarrier, _refRightBarrier, .. _refModels, .. _blockModelSceneObjects])
            if (reference.Asset is not null) assetRefs.Add(reference);
    }

    /// <summary>Lets go of all templates.</summary>
    internal void ClearReferences()
    {
        Clear();
        _refLeftBarrier.Versionning(null);
        _refRightBarrier.Versionning(null);
    }

    private AssetRef<SceneObject> BarrierAt(DeformLocation location) => location == DeformLocation.Left ? _refLeftBarrier : _refRightBarrier;

    private static AssetRef<SceneObject> ToReference(SceneObject? model)
    {
        var reference = new AssetRef<SceneObject>();
        reference.Versionning(model);
        return reference;
    }
}
