using System.Collections;
using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Kivo.Race;

/// <summary>The visible driver of a car, with the hands on the steering wheel and a helmet.</summary>
public sealed class RacerModelControler : Component
{
    private const string WHEEL_ROTATION_ANIMATION_NAME = "wheelRotation";
    private const string HelmetMaterial = "kivohel";

    /// <summary>Smaller movements of the hands are ignored.</summary>
    private const float MinHandsStep = 0.002f;

    private static readonly int _wheelRotation = Animator.HashOf(WHEEL_ROTATION_ANIMATION_NAME);

    [Authored(isOptional: false)]
    internal Animator? _pilotAnimator;

    [Authored]
    internal Renderer? _helmet;

    private IAsyncRef? _textureRef;
    private float _handsPosition = float.NaN;
    private bool _isHelmetHidden;

    public Renderer? HelmetRenderer => _helmet.Alive;
    public SceneObject? HelmetObject => HelmetRenderer?.SceneObject;

    /// <summary>Sets the position of the hands from the next frame on.</summary>
    /// <param name="position">From -1 (left stop of the steering wheel) to 1 (right stop). 0 is the centre.</param>
    public void SetHandsPosition(float position)
    {
        if (_pilotAnimator == null)
            return;
        // A disabled animator costs nothing and keeps its pose.
        if (MathF.Abs(position - _handsPosition) < MinHandsStep)
        {
            _pilotAnimator.Enabled = false;
            return;
        }
        _handsPosition = position;
        _pilotAnimator.Enabled = true;
        _pilotAnimator.Play(_wheelRotation, normalizedTime: Maths.Clamp(position, -1f, 1f) * 0.5f + 0.5f);
        _pilotAnimator.Speed = 0f;
    }

    /// <summary>Sets the helmet that is shown and painted from now on.</summary>
    public void SetHelmet(SceneObject helmet)
    {
        // The car may still be inactive.
        Renderer? worn = helmet.GetComponentInChildren<MeshRenderer>(includeInactive: true);
        if (worn is not null)
            CopyLodLevel(worn);
        _helmet = worn;
        if (_isHelmetHidden)
            SwitchHelmet(false);
    }

    /// <param name="callback">Called in any case, also after a failure.</param>
    public void SetHelmetTexture(string path, Action? callback) => RoutineManager.Start(LoadTextureRoutine(path, callback));

    // ShowHelmet only shows a helmet that HideHelmet has hidden. Otherwise, the helmet of an invisible car could appear.

    public void ShowHelmet()
    {
        if (_isHelmetHidden)
            SwitchHelmet(true);
    }

    public void HideHelmet()
    {
        if (!_isHelmetHidden)
            SwitchHelmet(false);
    }

    protected override void OnDestroy()
    {
        _pilotAnimator = null;
        _helmet = null;
    }

    private void SwitchHelmet(bool isShown)
    {
        _isHelmetHidden = !isShown;
        if (HelmetRenderer is not { } helmet)
            return;
        helmet.Enabled = isShown;
        helmet.SceneObject.SetActive(isShown);
    }

    /// <summary>Gives a helmet the same levels of detail as the one that it replaces.</summary>
    private void CopyLodLevel(Renderer helmet)
    {
        if (HelmetRenderer is not { } former || ReferenceEquals(former, helmet) || GetComponent<LodGroup>() is not { } group)
            return;
        Lod[] levels = group.GetLods();
        for (int i = 0; i < levels.Length; i++)
        {
            levels[i] = new Lod(
                levels[i].ScreenHeight,
                [.. levels[i].Renderers.Select(worn => ReferenceEquals(worn, former) ? helmet : worn)]
            );
        }
        group.SetLods(levels);
    }

    private IEnumerator LoadTextureRoutine(string path, Action? callback)
    {
        _textureRef ??= new IAsyncRef();
        _textureRef.FilePath = path;
        string requestedPath = _textureRef.FilePath;
        yield return _textureRef.LoadAsync();
        // Another texture may have been chosen meanwhile, or the car was destroyed.
        if (this != null && _textureRef.FilePath == requestedPath)
            Paint(path);
        callback?.Invoke();
    }

    private void Paint(string path)
    {
        if (_textureRef!.Asset is not Texture texture)
        {
            Logger.LogWarning(nameof(RacerModelControler), $"Unable to load texture {path}: not found");
            return;
        }
        foreach (Material? material in GraphicsHelper.GetInstantiatedMaterials(HelmetRenderer) ?? [])
            if (material != null && material.Name.Contains(HelmetMaterial, StringComparison.Ordinal))
                material.MainTexture = texture;
    }
}
