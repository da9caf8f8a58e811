namespace Zorvik.TrackNetwork;

/// <summary>Plans the signs of a track before it is built, and adds them to each block when the block is built.</summary>
public sealed class SignPlan(IReadOnlyList<IDeformedBlock> blocks, RoadSignage roadSignage)
{
    /// <summary>The minimum distance between signs on the same side, as a fraction of a block. Signs that would be closer are omitted.</summary>
    private const float MinSignDistance = 0.01f;

    /// <summary>The signs of each block, by its index.</summary>
    private readonly List<SignageData>[] _signages = [.. blocks.Select(static _ => new List<SignageData>())];

    /// <summary>Returns the settings for signs in the track's environment. The sub-environment takes precedence.</summary>
    public static RoadSignage? GetSignage(IDeformedTrack track) => (track.SubEnvironment ?? track.Environment)?.RoadSignage;

    /// <summary>Returns the planned signs of a block.</summary>
    public IReadOnlyList<SignageData> GetSignages(IDeformedBlock block) => block.Index < _signages.Length ? _signages[block.Index] : [];

    // A time is a block's index plus the position along the block, from 0 to 1. Signs without a time are omitted.

    /// <param name="isSuccession">Whether other turns follow closely.</param>
    public void AddTurn(float? time, bool isLeft, bool isSuccession, bool roundAbout, bool rightLocation)
    {
        RoadSignage signs = roadSignage;
        SceneObject? model;
        if (roundAbout)
            model = isLeft ? signs.RoundAboutLeftModel : signs.RoundAboutRightModel;
        else if (isSuccession)
            model = isLeft ? signs.TurnLeftSuccessionModel : signs.TurnRightSuccessionModel;
        else
            model = isLeft ? signs.TurnLeftModel : signs.TurnRightModel;
        AddSignage(time, model, rightLocation);
    }

    /// <summary>Adds a row of signs.</summary>
    /// <param name="length">The length of the row in metres.</param>
    /// <param name="getTime">Returns the time for a position in the row. The position is 0 at the first sign and 1 at the last.</param>
    public void AddStripe(float length, Func<float, float?> getTime, bool rightLocation)
    {
        int count = (int)MathF.Ceiling(length * roadSignage.StripeSignByMeter);
        for (int i = 0; i < count; i++)
            AddSignage(getTime(count > 1 ? i / (count - 1f) : 0f), roadSignage.StripeSignModel, rightLocation);
    }

    public void AddStraight(float? time, bool rightLocation, bool start) =>
        AddSignage(time, start ? roadSignage.Speed120SignModel : roadSignage.Speed90SignModel, rightLocation);

    /// <summary>Adds the planned signs to a block that is being built. Rigid blocks already contain signs.</summary>
    public void Place(IDeformedBlock block)
    {
        if (!block.Deformable || block.Index >= _signages.Length)
            return;
        BlockModel parent = FrameObjectPool<BlockModel, Track>.New(frame: true);
        parent.DeformPart = DeformPart.Side;
        parent.SetFlag(DeformFlags.Pivot | DeformFlags.Objects);
        foreach (SignageData sign in _signages[block.Index])
        {
            DeformLocation side = sign.RightLocation ? DeformLocation.Right : DeformLocation.Left;
            if (sign.Model is not { } model || (roadSignage.CheckBarriers && block.Locators.GetBarrier(side) is null))
                continue;
            if (!GetLocalPosition(block, sign, side, out Vector3 position))
                continue;
            parent.DeformLocation = side;
            Quaternion turn = Quaternion.AngleAxis(GetRotation(model), Vector3.Up);
            block.DynamicSubBlocks!.AddModels(model, parent, Matrix4x4.Compose(position, turn, Vector3.One), null, null);
        }
    }

    /// <summary>Adds signs where villages start and end, unless another sign is already there.</summary>
    public void AddSpeedSigns()
    {
        bool wasVillage = false;
        foreach (IDeformedBlock block in blocks)
        {
            bool isVillage = RoadSignage.IsVillage(block);
            if (isVillage != wasVillage && !HasSign(block, rightLocation: isVillage))
                AddSignage(block.Index, roadSignage.Speed50SignModel, isVillage);
            wasVillage = isVillage;
        }
    }

    private bool HasSign(IDeformedBlock block, bool rightLocation) =>
        _signages[block.Index].Exists(sign => sign.RightLocation == rightLocation);

    private void AddSignage(float? place, SceneObject? model, bool rightLocation)
    {
        if (place is not { } time)
            return;
        int index = (int)time;
        if (index >= _signages.Length)
            return;
        var added = new SignageData(model, rightLocation, time - index);
        if (!_signages[index].Exists(sign => sign.RightLocation == rightLocation && MathF.Abs(sign.Time - added.Time) < MinSignDistance))
            _signages[index].Add(added);
    }

    /// <summary>Gets the position of a sign on its block. Returns false if the block consists of a single model without a road side there.</summary>
    private bool GetLocalPosition(IDeformedBlock block, SignageData sign, DeformLocation side, out Vector3 localPosition)
    {
        localPosition = roadSignage.SignOffset;
        localPosition.Z += block.LocalLength * sign.Time;
        if (block.Model is null)
        {
            if (!sign.RightLocation)
                localPosition.Z = block.LocalLength - localPosition.Z;
            return true;
        }
        Bounds bounds = block.SubBlocks!.GetBounds(DeformPart.RoadSide, side);
        localPosition.X += sign.RightLocation ? bounds.Max.X : bounds.Min.X;
        return bounds.Size.X > 0f;
    }

    private float GetRotation(SceneObject model)
    {
        RoadSignage signs = roadSignage;
        if (model == signs.StripeSignModel)
            return signs.StripeSignRotation;
        if (!signs.HardcodedRotations)
            return 0f;
        SceneObject?[] turnedRight =
        [
            signs.TurnLeftSuccessionModel,
            signs.TurnRightSuccessionModel,
            signs.Speed50SignModel,
            signs.Speed90SignModel,
            signs.Speed120SignModel,
        ];
        return turnedRight.Contains(model) ? 90f : -90f;
    }
}
