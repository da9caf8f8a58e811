using Zorvik.Assets.Series;

namespace Zorvik.Assets.Cars;

/// <summary>Images of every car of the season: from above, from the front, and at an angle for the shop.</summary>
internal sealed class CarPictures : ContentPiece
{
    private const int Width = 420;
    private const int Height = 168;
    private const int FrontHeight = 240;

    // For the images from above, the camera is so far away that there is almost no perspective.
    private const float CameraDistance = 40f;
    private const float ViewHeight = 2.3f;
    private const float FrontView = 17.4f;

    public override void Build(ContentOutput content)
    {
        foreach (TeamPlan team in SeriesTeams.All)
        {
            CarPlan car = VehicleModels.Cars[VehicleModels.ShapeOf(team)] with { Livery = VehicleModels.LiveryOf(team) };
            Add(SeriesPictures.TopViewOf(team), car);
            AddSideFrontView(team, car, content);
            AddFrontView(team.ShortName, car, content);
        }
        // The academy has one car of each maker.
        for (int i = 0; i < VehicleModels.Cars.Length; i++)
        {
            Add(SeriesPictures.TopViewOf(SeriesPictures.AcademyName) + (i == 0 ? "" : $"{i + 1}"), VehicleModels.Cars[i]);
            AddFrontView(VehicleModels.Cars[i].Name, VehicleModels.Cars[i], content);
        }

        void Add(string path, CarPlan car)
        {
            float view = 2f * MathF.Atan(ViewHeight / 2f / CameraDistance) * Maths.ToDegrees;
            var picture = new MeshRasterizer(Width, Height, new Vector3(0f, CameraDistance, 0f), Vector3.Zero, view, lean: 90f).CutOut(
                isLit: true
            );
            picture.Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false);
            string name = Path.GetFileName(path);
            Texture texture = picture.Finish(name);
            content.Resource(path, texture, new Sprite(texture, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = name });
        }
    }

    /// <summary>Adds the image for the shop.</summary>
    private static void AddSideFrontView(TeamPlan team, CarPlan car, ContentOutput content)
    {
        const int width = 760;
        const int height = 380;
        // Aim towards the nose, which is closer and appears larger.
        var picture = new MeshRasterizer(width, height, new Vector3(8.2f, 2.6f, 7.82f), new Vector3(-0.2f, 0.36f, 0.22f), 14.2f).CutOut(
            isLit: true
        );
        picture.Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false);
        Texture texture = picture.Finish($"{team.ShortName} side");
        content.Bundle(
            BundlePaths.CarSideFrontViews + team.ShortName.ToLowerInvariant(),
            texture,
            new Sprite(texture, new Rect(0f, 0f, width, height), new Vector2(0.5f, 0.5f)) { Name = texture.Name }
        );
    }

    private static void AddFrontView(string name, CarPlan car, ContentOutput content)
    {
        var picture = new MeshRasterizer(Width, FrontHeight, new Vector3(2.2f, 1.6f, 8f), new Vector3(0f, 0.4f, 0.4f), FrontView).CutOut(
            isLit: true
        );
        picture.Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false);
        content.Bundle(BundlePaths.CarFrontViews + name.ToLowerInvariant(), picture.Finish(name));
    }
}
