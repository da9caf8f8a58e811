namespace Zorvik.Vehicle;

/// <summary>A flat box with round edges around a car's body. The round edges keep the car from getting caught on walls.</summary>
public class CarCollider(Dynamics dynamics, int nbPreventersInPool) : BaseCollider(dynamics, nbPreventersInPool)
{
    /// <summary>Distance between the model's lowest point and the bottom of the collider, in metres.</summary>
    private const float BottomGap = 0.15f;
    private const float MinHeight = 0.1f;

    // The centres of the four rounded corners, clockwise from the front left.
    private readonly Vector3[] _localCornerCenters = new Vector3[4];
    private float _capsuleRadius;

    /// <summary>The front of the car. Null on a simplified collider.</summary>
    public CapsuleCollider? FrontCapsule { get; private set; }

    public override void Initialize(MeshRenderer[] meshRenderers, Bounds localBounds, bool isSimplified)
    {
        base.Initialize(meshRenderers, localBounds, false);
        Vector3 size = localBounds.Size;
        Vector3 center = localBounds.Center;
        float height = MathF.Max(MinHeight, size.Y - BottomGap);
        center.Y += (size.Y - height) * 0.5f;
        float halfWidth = (size.X - height) * 0.5f;
        float halfLength = (size.Z - height) * 0.5f;
        _capsuleRadius = height * 0.5f;
        _localCornerCenters[0] = center + new Vector3(-halfWidth, 0f, halfLength);
        _localCornerCenters[1] = center + new Vector3(halfWidth, 0f, halfLength);
        _localCornerCenters[2] = center + new Vector3(halfWidth, 0f, -halfLength);
        _localCornerCenters[3] = center + new Vector3(-halfWidth, 0f, -halfLength);

        BoxCollider box = AddCollider<BoxCollider>(Dynamics.SceneObject);
        box.Center = center;
        _colliders.Clear();
        _colliders.Add(box);
        if (isSimplified)
        {
            box.Size = new Vector3(size.X, height, size.Z);
            return;
        }
        box.Size = new Vector3(size.X - height, height, size.Z - height);
        FrontCapsule = AddCapsule(center + new Vector3(0f, 0f, halfLength), Axis.Lateral, size.X);
        AddCapsule(center - new Vector3(0f, 0f, halfLength), Axis.Lateral, size.X);
        AddCapsule(center - new Vector3(halfWidth, 0f, 0f), Axis.Longitudinal, size.Z);
        AddCapsule(center + new Vector3(halfWidth, 0f, 0f), Axis.Longitudinal, size.Z);
    }

    public override float GetSignedMinDistance(Plane plane, float directionSign, out float signedFrontDistance)
    {
        float min = float.MaxValue;
        float max = float.MinValue;
        foreach (Vector3 corner in _localCornerCenters)
        {
            float distance = plane.GetDistanceToPoint(Dynamics.GetPoint(corner));
            min = MathF.Min(min, distance);
            max = MathF.Max(max, distance);
        }
        signedFrontDistance = _capsuleRadius + (directionSign > 0f ? max : -min);
        if (Maths.Sign(min) != Maths.Sign(max))
            return 0f;
        if (min > _capsuleRadius)
            return (min - _capsuleRadius) * directionSign;
        return max < -_capsuleRadius ? (max + _capsuleRadius) * directionSign : 0f;
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start CarCollider -----");
        base.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End CarCollider ------");
    }

    private CapsuleCollider AddCapsule(Vector3 center, Axis axis, float length)
    {
        CapsuleCollider capsule = AddCollider<CapsuleCollider>(Dynamics.SceneObject);
        capsule.Center = center;
        capsule.Axis = (int)axis;
        capsule.Radius = _capsuleRadius;
        capsule.Height = length;
        _colliders.Add(capsule);
        return capsule;
    }
}
