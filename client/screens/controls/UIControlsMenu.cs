using System.Collections;
using Zorvik.Common;
using Zorvik.Defines;

namespace Zorvik.UI;

/// <summary>Shows the controls of the game. Each platform has its own menu.</summary>
public abstract class IControlsMenu : ISubMenu;

/// <summary>Loads the controls menu of the current platform from its bundle when it's opened.</summary>
public sealed class UIControlsMenu : Component
{
    /// <summary>Paths of the menus, indexed by platform.</summary>
    [Authored]
    internal string[] _menuBundlePaths = [.. Enumerable.Repeat("", (int)Platform.Unknown + 1)];

    private IAsyncRef? _aref;
    private IControlsMenu? _menuInstance;
    private BaseUIHandler? _opener;
    private Listeners<Action> _menuLoadedEvent;

    public event Action MenuLoadedEvent
    {
        add => _menuLoadedEvent.Add(value);
        remove => _menuLoadedEvent.Remove(value);
    }

    /// <summary>The menu of the current platform, or null until it's loaded.</summary>
    public IControlsMenu? Internal => _menuInstance.Alive;

    public bool IsLoading => _aref is not null && Internal is null;

    public void Load(Transform parent)
    {
        if (_aref is null)
            RoutineManager.Start(LoadMenu(_menuBundlePaths[(int)PlatformManager.FindCurrentPlatform()], parent));
    }

    public void Unload()
    {
        if (_menuInstance != null)
            Destroy(_menuInstance.SceneObject);
        _aref?.Unref();
        _aref = null;
        _menuInstance = null;
        _opener = null;
    }

    /// <summary>Shows the menu instead of the opener. Loads the menu first if necessary.</summary>
    public void Open(BaseUIHandler opener)
    {
        _opener = opener;
        if (Internal is null)
            Load(opener.Transform.Parent!);
        else
            Show();
    }

    protected override void OnDestroy() => Unload();

    private IEnumerator LoadMenu(string path, Transform parent)
    {
        var reference = new IAsyncRef { FilePath = path };
        _aref = reference;
        yield return reference.LoadAsync();
        // The menu may have been unloaded in the meantime.
        if (!ReferenceEquals(_aref, reference) || parent == null)
            yield break;
        _menuInstance = reference.InstantiateAsset<SceneObject>()?.GetComponent<IControlsMenu>();
        if (_menuInstance == null)
        {
            Logger.LogError(nameof(UIControlsMenu), $"There is no controls menu in {path}");
            Unload();
            yield break;
        }
        _menuInstance.Transform.SetParent(parent, keepWorldPlace: false);
        _menuLoadedEvent.Alive?.Invoke();
        Show();
    }

    private void Show()
    {
        if (_opener == null || Internal is not { } menu)
            return;
        menu.Show(_opener);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new ControlUIMenuContext(menu, _opener.MenuContext));
    }
}
