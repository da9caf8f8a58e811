using Vehicle;
using Zorvik.AsyncResources;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Kivo.Customization;

/// <summary>Dresses a car for its driver: his number goes over the livery of the team.</summary>
public sealed class KivoCustomizer : Component, IGraphicsUpdatable
{
    private const int None = -1;

    /// <summary>With it stickers keep their own colours.</summary>
    [Authored] internal Texture _officialCarsStickersMask = null!;

    private readonly ResourceData _artwork = new();
    private Actor? _actor;
    private VehicleSticker? _sticker;
    private RenderTexture? _livery;
    private Texture? _officialCarBaseTatoo;
    private int _shownNumber = None;

    public void RegisterToUpdater() => this.RegisterToActor(UpdateGraphics);
    public void UnregisterFromUpdater() => this.UnregisterToActor(UpdateGraphics);
    public void UpdateGraphics() => ApplyCustomization();

    public void ApplyCustomization()
    {
        if (_actor == null || _sticker == null || GetOfficialCarCustomizationDesc() is not { } stickers) return;
        _sticker!.UpdateGraphics();
        int number = GetPilotNumber();
        if (number < 0 || _sticker.GetFirstTatooTexture() is not { } livery || (ReferenceEquals(livery, _officialCarBaseTatoo) && number == _shownNumber)) return;
        (_officialCarBaseTatoo, _shownNumber) = (livery, number);
        foreach (KivoOfficialCarStickerData sticker in stickers.StickersData)
        {
            if (sticker.StickerType != StickerType.Number) continue;
            ResourcePath path = sticker.ResourcePath;
            RoutineManager.Start(_artwork.LoadAssetRoutine<Texture>(path.BundlePath, $"{path.AssetPath}{number}", OnOfficialStickerTextureLoaded, sticker));
        }
    }

    protected override void OnEnable()
    {
        (_actor, _sticker) = (GetComponentInParent<Actor>(includeInactive: true), GetComponent<VehicleSticker>());
        RegisterToUpdater();
        if (KivoPlayerProfile.Current is { } player) player.NumberChanged += OnNumberChanged;
        ApplyCustomization();
    }

    protected override void OnDisable()
    {
        UnregisterFromUpdater();
        if (KivoPlayerProfile.Current is { } player) player.NumberChanged -= OnNumberChanged;
    }

    protected override void OnDestroy()
    {
        _artwork.Delete();
        RenderTextureAllocator.ReleaseTemporary(_livery);
        (_livery, _officialCarBaseTatoo, _actor, _sticker) = (null, null, null, null);
    }

    private void OnNumberChanged(int number) => ApplyCustomization();

    private KivoOfficialCarCustomizationDescription? GetOfficialCarCustomizationDesc() =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description?.OfficialCarsCustoDescs.Values
            .FirstOrDefault(car => car.ModelDescUID == _actor?.Profile?.ModelDescUniqueID);

    /// <summary>Cars that nobody drives have none.</summary>
    private int GetPilotNumber() => _actor!.ActorType switch
    {
        ActorType.PlayerGarage or ActorType.RacePlayer => KivoPlayerProfile.Current?.Number ?? None,
        ActorType.RivalGarage => (MatchMaker.TryGetInstance?.OpponentProfile as KivoPublicPlayerProfile)?.Number ?? None,
        _ => GetRacerPilot()?.PilotNumber ?? None,
    };

    private KivoRacerPilot? GetRacerPilot() => (GameManager.TryGetInstance?.CurrentGameMode as IKivoRaceMode)?.RacerPilots
        .LastOrDefault(pilot => pilot?.Racer?.Actor is { } actor && actor == _actor);

    private void OnOfficialStickerTextureLoaded(Texture? artwork, object? data)
    {
        if (_sticker == null || artwork == null || _officialCarBaseTatoo is not { } livery) return;
        var description = StickerHelper.CreateStickerDescription();
        description.Operations.Add(Place(livery, new Rect(0f, 0f, 1f, 1f), new Rect(0f, 0f, 1f, 1f)));
        foreach (KivoOfficialCarStickerLocationData place in ((KivoOfficialCarStickerData)data!).StickerLocations)
            description.Operations.Add(Place(artwork!, new Rect(place.StickerLocationDesc.UvOrigin, place.StickerLocationDesc.UvSize),
                new Rect(place.StickerUvOrigin, place.StickerUvSize)));
        _livery ??= MakeLivery(livery);
        _sticker!.SetTextureTarget(_livery);
        _sticker.SetDescription(description);
        _sticker.GenerateSticker();
    }

    private StickerOperation Place(Texture picture, Rect place, Rect part)
    {
        var operation = new StickerOperation();
        operation.Position.Rect = place;
        (operation.Resource.StickerTexture, operation.Resource.StickerMask, operation.Resource.TextureRect) = (picture, _officialCarsStickersMask, part);
        return operation;
    }

    /// <summary>As fine as the team's own, and as smooth from afar.</summary>
    private static RenderTexture MakeLivery(Texture like)
    {
        RenderTexture livery = RenderTextureAllocator.GetTemporary(new RenderTextureDescription(like.Width, like.Height, RenderTextureFormat.Rgba8) { HasMipMaps = true });
        (livery.Filter, livery.Anisotropy) = (FilterMode.Trilinear, like.Anisotropy);
        return livery;
    }
}
