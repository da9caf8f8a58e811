using System.Collections;
using Zorvik.Common;

/// <summary>
/// A tool for artists that renders the icon of a helmet in each of its paints. Paths are relative to the folder of the game's content.
/// </summary>
public sealed class CameraSnapShooter : Component
{
    private const int DepthBits = 32;

    // In pixels.
    [Authored]
    internal int _resWidth = 256;

    [Authored]
    internal int _resHeight = 256;

    [Authored]
    internal MeshRenderer helmet = null!;

    [Authored]
    internal string _folderIconPath = "";

    [Authored]
    internal string _folderTexturePath = "";

    private readonly List<HelmetInfos> _generatedHelmets = [];
    private Camera _camera = null!;
    private int _indexHelmet;

    public string ScreenShotName(string name) => Path.Combine(Device.ReadOnlyFolder, _folderIconPath, $"icon_{name}.png");

    protected override void OnFirstFrame()
    {
        _camera = GetComponent<Camera>()!;
        foreach (string file in Directory.GetFiles(Path.Combine(Device.ReadOnlyFolder, _folderTexturePath)).Order(StringComparer.Ordinal))
            if (Path.GetExtension(file) == ".tga")
                _generatedHelmets.Add(new HelmetInfos($"HelmetCusto{_generatedHelmets.Count}", file));
        RoutineManager.Start(ShootAll());
    }

    /// <summary>Renders the last icon again when the K key is pressed, for example after the camera was moved.</summary>
    protected override void OnLateFrame()
    {
        if (Keyboard.WasPressed(Key.K) && _indexHelmet > 0)
            Shoot(_generatedHelmets[_indexHelmet - 1]);
    }

    private IEnumerator ShootAll()
    {
        while (_indexHelmet < _generatedHelmets.Count)
        {
            HelmetInfos next = _generatedHelmets[_indexHelmet++];
            helmet.Material!.MainTexture = TgaImage.Read(File.ReadAllBytes(next.TexturePath), next.IconPath);
            yield return null;
            Shoot(next);
        }
    }

    private void Shoot(HelmetInfos infos)
    {
        var target = new RenderTexture(_resWidth, _resHeight, DepthBits);
        _camera.TargetTexture = target;
        _camera.Render();
        _camera.TargetTexture = null;
        string path = ScreenShotName(infos.IconPath);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, target.ReadBack().EncodePng());
        DestroyNow(target);
        Log.Info($"Took screenshot to: {path}");
    }

    /// <param name="IconPath">The icon's name.</param>
    private sealed record HelmetInfos(string IconPath, string TexturePath);
}
