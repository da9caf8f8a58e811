/*
 * Gives tests a cart with a minimal model of named meshes. MakeCart creates the cart unready, uses
 * AddBox to hang the body and the wing below a Bundle object, and then calls Initialize with the
 * part names. GetReady comes last, once mass, inertia and position are set.
 */
namespace Zorvik.Tests.Vehicle;

/// <summary>Builds a car body from named renderers, like the game's models. The body is 4.6 m long, 2 m wide and 1 m high.</summary>
internal static class VehicleModel
{
    public const string Wing = "FrontWing";

    /// <summary>Makes a cart with a solid body, ready to drive.</summary>
    public static Cart MakeCart(Vector3 position, Quaternion? rotation = null, bool isSimplified = false, bool hasParts = true)
    {
        Cart cart = Cart.Make(isReady: false);
        cart.Transform.SetPositionAndRotation(position, rotation ?? Quaternion.Identity);
        var bundle = new SceneObject("Bundle");
        bundle.Transform.SetParent(cart.Transform, false);
        AddBox(bundle, "Body_LOD0", new Vector3(0f, 0.6f, 0f), new Vector3(2f, 1f, 4.6f));
        // The wing reaches from z = 2.3 to 2.7, so it starts exactly where the body ends.
        AddBox(bundle, Wing, new Vector3(0f, 0.3f, 2.5f), new Vector3(1.8f, 0.2f, 0.4f));
        // NoSuchPart matches no object built above, so a request for a missing part is covered
        // too.
        cart.Initialize(isSimplified, hasParts ? [Wing, "NoSuchPart"] : null);
        cart.HasCollision = true;
        cart.StartMass = 750f;
        cart.EndMass = 750f;
        cart.StartInertiaTensorSize = new Vector3(2f, 1f, 4.6f);
        cart.EndInertiaTensorSize = new Vector3(2f, 1f, 4.6f);
        cart.SetTransform(position, rotation ?? Quaternion.Identity, Vector3.Zero);
        cart.GetReady();
        return cart;
    }

    private static void AddBox(SceneObject parent, string name, Vector3 center, Vector3 size)
    {
        var part = new SceneObject(name);
        part.Transform.SetParent(parent.Transform, false);
        part.Transform.LocalPosition = center;
        Vector3 half = size * 0.5f;
        // One triangle is enough: its corners include -half and half, so the mesh bounds equal the
        // whole box.
        part.AddComponent<MeshFilter>().SharedMesh = new Mesh
        {
            Vertices = [-half, new Vector3(half.X, -half.Y, half.Z), half],
            Triangles = [0, 1, 2],
        };
        part.AddComponent<MeshRenderer>();
    }
}
