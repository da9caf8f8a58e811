using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

namespace Zorvik.Assets.Cars;

/// <summary>The nodes of a car to which its parts, driver and cameras are attached. The game finds them by name.</summary>
internal static class CarHierarchy
{
    // The engine cover. It only opens where the player can inspect the car.
    public const string Cover = "H_RearHood";
    public const string CoverFrame = "Openable";

    /// <summary>Nodes that move, come off or are hidden in a race.</summary>
    public static readonly string[] Moving =
    [
        "RotorFL",
        "RotorFR",
        "RotorRL",
        "RotorRR",
        "StatorFL",
        "StatorFR",
        "StatorRL",
        "StatorRR",
        "SteeringWheel",
        "H_Roof",
        "H_FrontBumperLeft",
        "H_FrontBumperRight",
    ];

    private static readonly string[] _needed =
    [
        "Bundle",
        "Bundle/Frame",
        "Bundle/Frame/SteeringWheel/H_SteeringWheel",
        "Bundle/H_Roof",
        "Bundle/H_Pilot",
        "Bundle/H_FrontBumperLeft",
        "Bundle/H_FrontBumperMiddle",
        "Bundle/H_FrontBumperRight",
        $"Bundle/{CoverFrame}/{Cover}",
        "Bundle/H_Cam_Race",
        "Bundle/H_Cam_Bumper",
        "Bundle/H_Cam_Interior",
        "Bundle/H_Cam_Cockpit",
        "Bundle/H_Cam_Rear",
        .. Wheel("FL"),
        .. Wheel("FR"),
        .. Wheel("RL"),
        .. Wheel("RR"),
    ];

    /// <summary>Builds the nodes. Throws if a node that the game needs isn't among them.</summary>
    public static SceneObject Build(string name)
    {
        var car = new SceneObject(name);
        SceneObject bundle = car.Child("Bundle")
            .With<ActorReflection>(probe =>
            {
                probe._oneFacePerFrame = true;
                probe._nearClipPlane = 1f;
                probe._farClipPlane = 400f;
                probe._positionOffset = new Vector3(0f, 0.9f, 0f);
                probe._maximumLODLevel = 1;
                probe._ignoredLayers = [SceneLayers.DetailsName];
            });
        SceneObject steering = bundle
            .Child("Frame")
            .Child("SteeringWheel", CarDriver.SteeringWheel, new Vector3(CarDriver.WheelLean, 0f, 0f));
        steering.Child("H_SteeringWheel", new Vector3(0f, 0.02f, -0.0215f));
        foreach (string hotspot in new[] { "H_Roof", "H_FrontBumperLeft", "H_FrontBumperRight", "H_FrontBumperMiddle" })
            bundle.Child(hotspot);
        bundle.Child(CoverFrame).Child(Cover, CarBody.CoverHinge);

        AddWheel(bundle, "FL", -CarShape.FrontHalfTrack, CarShape.FrontAxle);
        AddWheel(bundle, "FR", CarShape.FrontHalfTrack, CarShape.FrontAxle);
        AddWheel(bundle, "RL", -CarShape.RearHalfTrack, CarShape.RearAxle);
        AddWheel(bundle, "RR", CarShape.RearHalfTrack, CarShape.RearAxle);

        bundle.Child("H_Pilot", CarDriver.Seat);
        bundle.Child("H_Cam_Race", new Vector3(0f, 0.1f, -1.5f));
        bundle.Child("H_Cam_Bumper", new Vector3(0f, 0.62f, 1.95f));
        bundle.Child("H_Cam_Interior", new Vector3(0f, 1.13f, -0.5f));
        bundle.Child("H_Cam_Cockpit", new Vector3(0f, 0.815f, 0.07f));
        bundle.Child("H_Cam_Rear", new Vector3(0f, 1.05f, -2.7f), new Vector3(0f, 180f, 0f));
        foreach (string node in _needed)
            car.FindRequired(node);
        return car;
    }

    private static IEnumerable<string> Wheel(string place)
    {
        string wheel = $"Bundle/H_Wheel{place}/Wheel{place}";
        return [$"{wheel}/Stator{place}/Rotor{place}", $"{wheel}/Stator{place}/H_Fx_RotorCenter", $"{wheel}/H_Fx_TireTouch"];
    }

    private static void AddWheel(SceneObject bundle, string place, float x, float z)
    {
        SceneObject wheel = bundle.Child($"H_Wheel{place}", new Vector3(x, CarShape.TyreRadius, z)).Child($"Wheel{place}");
        SceneObject stator = wheel.Child($"Stator{place}");
        stator.Child($"Rotor{place}");
        stator.Child("H_Fx_RotorCenter");
        wheel.Child("H_Fx_TireTouch", new Vector3(0f, -CarShape.TyreRadius, 0f));
    }
}
