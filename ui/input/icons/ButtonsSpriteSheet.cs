/*
 * Keeps the button icons of one input style and loads them on demand. A caller sets path and style
 * first, then calls LoadButtonSpriteSheet, whose routine loads the asset, makes an instance of it
 * and raises OnButtonSpriteSheetLoadedEvent. _isLoading blocks a second load until the routine
 * ends, and _aRef holds the reference to the asset behind the instance.
 */
using System.Collections;

namespace Zorvik.Inputs;

/// <summary>Icons of all controls in one input style.</summary>
public sealed class ButtonsSpriteSheet : DataAsset
{
    /// <summary>The icons by control type.</summary>
    [Authored(isOptional: true)]
    internal Sprite?[] _sprites = new Sprite?[(int)InputControlType.Count + 1];

    /// <summary>
    /// The cast to uint makes a negative value huge, so one comparison rejects both ends.
    /// </summary>
    public Sprite? GetSprite(InputControlType control) => (uint)control < (uint)_sprites.Length ? _sprites[(int)control] : null;
}

/// <summary>Loads and unloads the sprite sheet of one input style.</summary>
public sealed class ButtonsSpriteSheetAssets : Component
{
    private IAsyncRef? _aRef;
    private ButtonsSpriteSheet? _spriteSheet;
    private string _spriteSheetPath = "";
    private InputStyle _inputStyle;
    private bool _isLoading;
    private Listeners<Action<InputStyle>> _onButtonSpriteSheetLoadedEvent;

    public event Action<InputStyle> OnButtonSpriteSheetLoadedEvent
    {
        add => _onButtonSpriteSheetLoadedEvent.Add(value);
        remove => _onButtonSpriteSheetLoadedEvent.Remove(value);
    }

    public ButtonsSpriteSheet? SpriteSheet => _spriteSheet.Alive;

    public void SetSpriteSheetPath(string spriteSheetPath) => _spriteSheetPath = spriteSheetPath;

    public void SetInputStyle(InputStyle inputStyle) => _inputStyle = inputStyle;

    /// <summary>Loads the sprite sheet. The event is also raised if the style has no sheet.</summary>
    public void LoadButtonSpriteSheet()
    {
        if (!_isLoading)
            StartRoutine(LoadButtonSpriteSheetRoutine());
    }

    public void UnloadLoadButtonSpriteSheet()
    {
        // Does nothing during a load, because the routine still needs _aRef after its wait.
        if (!_isLoading)
            UnloadSpriteSheet();
    }

    public void UnloadSpriteSheet()
    {
        if (_aRef is null)
            return;
        // Destroys the instance before the reference to its asset is given up.
        Destroy(_spriteSheet);
        _spriteSheet = null;
        _aRef.Unref();
        _aRef = null;
    }

    protected override void OnDestroy() => UnloadSpriteSheet();

    private IEnumerator LoadButtonSpriteSheetRoutine()
    {
        _isLoading = true;
        if (_spriteSheetPath.Length > 0)
        {
            // Releases the previous sheet first, as _aRef can hold only one reference.
            UnloadSpriteSheet();
            _aRef = new IAsyncRef { FilePath = _spriteSheetPath };
            yield return _aRef.LoadAsync();
            _spriteSheet = _aRef.InstantiateAsset<ButtonsSpriteSheet>();
        }
        // Cleared before the event, so that a handler can start the next load at once.
        _isLoading = false;
        _onButtonSpriteSheetLoadedEvent.Alive?.Invoke(_inputStyle);
    }
}
