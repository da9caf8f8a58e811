using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The locators of a block. A locator is a place for one piece of decor, for example a barrier or a utility pole.</summary>
public interface IBlockLocators
{
    int Count { get; }
    SceneObject? GetModel(int index);
    SceneObject? GetBarrier(DeformLocation location);
    bool IsVisible(int index);
    void SetVisible(int index, bool visible);
}

/// <summary>Reads and writes the two bytes of each locator: visibility and rotation in the first, scale in the second.</summary>
public static class LocatorEncoding
{
    public const float MinRotation = 0f;
    public const float MaxRotation = 360f;
    public const float MinScale = 0.5f;
    public const float MaxScale = 2f;

    // The upper bit of the first byte. The other bits contain the rotation.
    private const byte HiddenBit = 0x80;
    private const byte MaxRotationCode = 0x7F;
    private const byte MaxScaleCode = 0xFF;

    public static float GetRotation(IList<byte> places, int index) =>
        Utils.ClampedIntervalLerp(places[2 * index] & MaxRotationCode, 0f, MaxRotationCode, MinRotation, MaxRotation);

    public static void SetRotation(IList<byte> places, int index, float degrees) =>
        places[2 * index] = (byte)(
            (places[2 * index] & HiddenBit) | (int)Utils.ClampedIntervalLerp(degrees, MinRotation, MaxRotation, 0f, MaxRotationCode)
        );

    public static float GetScale(IList<byte> places, int index) =>
        Utils.ClampedIntervalLerp(places[2 * index + 1], 0f, MaxScaleCode, MinScale, MaxScale);

    public static void SetScale(IList<byte> places, int index, float scale) =>
        places[2 * index + 1] = (byte)Utils.ClampedIntervalLerp(scale, MinScale, MaxScale, 0f, MaxScaleCode);

    public static bool IsVisible(IList<byte> places, int index) => (places[2 * index] & HiddenBit) == 0;

    public static void SetVisible(IList<byte> places, int index, bool visible) =>
        places[2 * index] = (byte)(visible ? places[2 * index] & MaxRotationCode : places[2 * index] | HiddenBit);

    public static Matrix4x4 GetMatrix(IList<byte> places, int index) =>
        Matrix4x4.Compose(
            Vector3.Zero,
            Quaternion.AngleAxis(GetRotation(places, index), Vector3.Up),
            Vector3.One * GetScale(places, index)
        );

    /// <summary>Selects a random object of a bank, with a random rotation and scale. Returns null if the bank is empty.</summary>
    public static SceneObject? Choose(IBank? bank, out float rotation, out float scale)
    {
        bool hasObjects = bank is { Objects.Count: > 0 };
        SceneObject? chosen = hasObjects ? bank!.Objects[Random.Shared.Next(bank.Objects.Count)] : null;
        rotation = GetRandomRotation(hasObjects ? bank!.RotationBias : 0f);
        scale = GetRandomScale(hasObjects ? bank!.ScaleBias : 0f);
        return chosen;
    }

    /// <summary>Returns a random rotation of up to half the bias in either direction, as an angle from 0 to 360 degrees.</summary>
    public static float GetRandomRotation(float rotationBias)
    {
        float rotation = (Random.Shared.NextSingle() - 0.5f) * rotationBias;
        return rotation < 0f ? rotation + MaxRotation : rotation;
    }

    public static float GetRandomScale(float scaleBias) => 1f + (Random.Shared.NextSingle() - 0.5f) * scaleBias;

    /// <summary>Returns the indices of the locators on one side for one kind of decor, such as barriers.</summary>
    public static List<int> Find(SubBlocks subBlocks, int count, DeformLocation location, string bankName)
    {
        var found = new List<int>();
        List<BlockModel> locators = subBlocks.GetLocatorModels();
        for (int i = 0; i < Math.Min(count, locators.Count); i++)
            if (locators[i].DeformLocation == location && locators[i].BankName?.StartsWith(bankName, StringComparison.Ordinal) == true)
                found.Add(i);
        return found;
    }

    /// <summary>Hides decor that overlaps landmarks, except barriers and utility poles.</summary>
    public static void HideInLandmarks(IDeformedBlock block, IBlockLocators locators, DeformContext context)
    {
        foreach (BlockInstance instance in block.Instances)
        {
            BlockModel model = instance.Model!;
            if (!model.IsLocatorChild || model.AmbiantOccluder || model.Locator is not { } locator || locator.DisableLandmarkVisibility)
                continue;
            if (locator.LocatorIndex < 0 || locator.LocatorIndex >= locators.Count || instance.MeshRendererData is not { } data)
                continue;
            SceneObject? chosen = locators.GetModel(locator.LocatorIndex);
            if (chosen is null || chosen == locators.GetBarrier(DeformLocation.Left) || chosen == locators.GetBarrier(DeformLocation.Right))
                continue;
            if (IsInLandmark(block, model, data, context))
                locators.SetVisible(locator.LocatorIndex, false);
        }
        foreach (BlockInstance instance in block.Instances)
            if (
                instance.Model is { IsLocatorChild: true, Locator.LocatorIndex: var index }
                && index >= 0
                && index < locators.Count
                && !locators.IsVisible(index)
            )
                instance.Hidden = true;
    }

    /// <summary>
    /// Returns whether a mesh touches a collider other than water. Tests the bounding sphere of each triangle, not its exact shape.
    /// </summary>
    /// <param name="onlyBoundingSphere">Whether to test only the mesh's bounding sphere.</param>
    public static bool Collide(MeshData meshData, in Matrix4x4 localToWorld, bool onlyBoundingSphere)
    {
        Vector3[] corners = new Vector3[meshData.vertexCount];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = localToWorld.MultiplyPoint3x4(meshData.vertices[i]);
        bool isNear = IsTouched(corners);
        if (!isNear || onlyBoundingSphere)
            return isNear;
        foreach (int[] part in meshData.subMeshes)
        {
            for (int i = 0; i + 2 < part.Length; i += 3)
                if (IsTouched([corners[part[i]], corners[part[i + 1]], corners[part[i + 2]]]))
                    return true;
        }
        return false;
    }

    private static bool IsInLandmark(IDeformedBlock block, BlockModel model, MeshRendererData data, DeformContext context)
    {
        Matrix4x4 place = block.Transform!.LocalToWorld * data.LocalToWorld;
        if (model.LodGroup)
            foreach (MeshFilter filter in model.SceneObject!.GetComponentsInChildren<MeshFilter>(includeInactive: true))
                if (
                    filter.SharedMesh is { } mesh
                    && Collide(context.GetMeshData(mesh), place * filter.Transform.LocalToWorld, onlyBoundingSphere: false)
                )
                    return true;
        bool isPicture = model.GetComponent<BillboardMeshContainer>() is not null;
        return data.MeshData is { } own && Collide(own, place, isPicture);
    }

    private static bool IsTouched(ReadOnlySpan<Vector3> corners)
    {
        if (corners.IsEmpty)
            return false;
        var box = new Bounds(corners[0], Vector3.Zero);
        foreach (Vector3 corner in corners)
            box.Encapsulate(corner);
        return Physics.CheckSphere(box.Center, box.Extents.Length, ~TrackMeshColliders.WaterLayerMask);
    }
}
