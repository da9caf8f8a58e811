using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Rendering;

namespace Zorvik.Visual.World;

/// <summary>How wheels look on the way.</summary>
public sealed class Wheels : VisualScene
{
    public override string Shows => "wheels of cars that stand, roll at 40 km/h and race, then with earth and dust on them";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        AddCamera(new Vector3(4.4f, 1f, 2.6f), new Vector3(0.4f, 0.35f, 0.6f)).FieldOfView = 40f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        CatalogGarage.Open();
        (float Blur, string? Dirt)[] looks = [(0f, null), (0.5f, null), (1f, null), (1f, "Earth"), (0f, "Dust")];
        for (int i = 0; i < looks.Length; i++)
        {
            (float blur, string? dirt) = looks[i];
            CatalogGarage.Make(VehicleTemplates.Menu, SeriesIds.GenericCar + i % 3, new Vector3(i * -0.9f, 0f, i * -1.3f + 0.9f), Quaternion.Identity)
                .CreationCompleted += car =>
                {
                    car.SceneObject.AddComponent<KivoWheelBlurrer>().SetBlurred(blur);
                    if (dirt is null) return;
                    foreach (Renderer wheel in KivoWheelBlurrer.GetWheelRenderers(car.SceneObject))
                        foreach (Material? material in wheel.Materials) material!.MainTexture = Resources.Load<Texture>($"Vehicles/Wheels/{dirt}");
                };
        }
    }
}
