using Vehicle;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Assets.Cars;

/// <summary>Images of all cars for the menus, and the camera with which the game photographs the player's own cars.</summary>
internal sealed class CarPhotographs : ContentPiece
{
    private const float View = 15.8f;

    /// <summary>Far outside the view of other cameras.</summary>
    private static readonly Vector3 _studio = new(0f, -500f, 0f);

    public override void Build(ContentOutput content)
    {
        VehicleSnapshotSettings settings = content.Data<VehicleSnapshotSettings>("Pictures of cars");
        content.Resource(VehicleSnapshotHelpers.VehicleSnapshotSettingsPath, settings);
        VehicleSnapshotMaker maker = MakeCamera(content);
        content.Bundle(VehicleSnapshotHelpers._snapshotMakerPath, maker.SceneObject);

        BundleWriter pictures = content.Bundle(settings.DefaultSnapshotsPath);
        Quaternion around = Quaternion.Euler(0f, maker._cameraSettings.CarYRotation, 0f);
        Vector3 eye = around * maker._cameraSettings.OffsetPosition;
        Vector3 ahead = around * Quaternion.Euler(maker._cameraSettings.OffsetRotation) * Vector3.Forward;
        for (int shape = 0; shape < VehicleModels.Cars.Length; shape++)
        {
            Texture picture = Paint(VehicleModels.Cars[shape]);
            Add(SeriesIds.GenericCar + shape, picture);
            // Used for all cars without an image.
            if (shape == 0)
                Add(0, picture);
        }
        foreach (TeamPlan team in SeriesTeams.All)
        {
            Texture picture = Paint(VehicleModels.Cars[VehicleModels.ShapeOf(team)] with { Livery = VehicleModels.LiveryOf(team) });
            for (int i = 0; i < SeriesIds.CarsPerTeam; i++)
                Add(SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam + i, picture);
        }

        Texture Paint(CarPlan car) =>
            new MeshRasterizer((int)settings.SnapshotSize.X, (int)settings.SnapshotSize.Y, eye, eye + ahead, View)
                .CutOut(isLit: true)
                .Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false)
                .Finish(car.Name);

        void Add(int model, Texture picture)
        {
            var own = new Texture(picture.Width, picture.Height) { Name = picture.Name };
            own.SetPixels(picture.GetPixels32());
            pictures.Add(VehicleSnapshotHelpers.GenerateFileName(model), own);
        }
    }

    private static VehicleSnapshotMaker MakeCamera(ContentOutput content)
    {
        var root = new SceneObject("Photographer");
        SceneObject eye = root.Child("Camera")
            .With<Camera>(static camera =>
            {
                camera._fieldOfView = View;
                camera._near = 1f;
                camera._far = 30f;
                camera._background = Color.Clear;
                camera._cullingMask = 1 << SceneLayers.Snapshot;
            })
            .With<SunShadows>(static shadows =>
            {
                shadows._distance = 14f;
                shadows._resolution = 1024;
            })
            .Deactivate();
        eye.Layer = SceneLayers.Snapshot;
        var maker = root.GetOrAdd<VehicleSnapshotMaker>();
        maker._snapshotCamera = eye.GetComponent<Camera>()!;
        // Centre the car in the image. Its nose is closer to the camera and appears larger, so shift the camera towards the nose.
        maker._cameraSettings._offsetPosition.X = -0.42f;
        maker._cameraSettings._offsetRotation.X = 6.6f;
        maker._vehicleRenderSettings._reflection = Showroom.MakeEnvironmentMap();
        var generator = root.GetOrAdd<VehicleSnapshotGenerator>();
        generator._snapshotMaker = maker;
        generator._actorParent = root.Child("Cars", _studio).Transform;
        generator._actorParent.SceneObject.Layer = SceneLayers.Car;
        generator._actorTemplate = content.From<VehicleTemplates, SceneObject>(VehicleTemplates.Photographed).GetComponent<Actor>()!;
        return maker;
    }
}
