using System.Collections;
using Zorvik.UI.DownloadableData;

namespace Zorvik.DownloadableData;

// The page of downloads, and the banner for silent downloads. Both are only loaded while they are visible.
public partial class DownloadableDataProgressionManager
{
    /// <summary>Minimum time for which a banner is visible, in seconds.</summary>
    private const float MinBannerTime = 3f;

    private IAsyncRef? _downloadableDataMenuRef;
    private IAsyncRef? _downloadableDataBackgroundMenuRef;
    private UIDownloadableDataMenu? _downloadableDataMenu;
    private UIDownloadableDataBackgroundMenu? _downloadableDataBackgroundMenu;
    private RoutineEx? _loadingBackgroundMenuRoutine;
    private double _bannerSince;

    protected UIDownloadableDataBackgroundMenu? BackgroundMenu => _downloadableDataBackgroundMenu.Alive;

    protected bool MustEnableSilentDownloadBackgroundMenu() =>
        Operations is { IsDone: false, IsRunning: true } operations && operations.HasOneOperationSilent();

    protected static bool MustEnableMenu() =>
        (Operations is { IsDone: false, IsRunning: true } operations && operations.HasOneOperationVisible()) || HasError();

    protected void UpdateBackgroundDownloadMenu()
    {
        if (MustEnableSilentDownloadBackgroundMenu())
        {
            if (_downloadableDataBackgroundMenuRef is null && (_loadingBackgroundMenuRoutine is null or { IsDone: true }))
            {
                _bannerSince = Clock.RealTimeExact;
                _loadingBackgroundMenuRoutine = RoutineManager.Start(LoadDownloadableDataBackgroundMenuAsync());
            }
            if (BackgroundMenu is { } banner && !banner.IsEnabled())
                banner.ShowMenu(Operations!);
        }
        else if (_downloadableDataBackgroundMenuRef is not null && Clock.RealTimeExact - _bannerSince > MinBannerTime)
            UnloadDownloadableDataBackgroundMenu();
    }

    protected IEnumerator LoadDownloadableDataMenuAsync()
    {
        if (_downloadableDataMenuRef is not null)
            yield break;
        IAsyncRef template = new IAsyncRef { FilePath = _dowloadableDataMenuAssetBundleName };
        _downloadableDataMenuRef = template;
        yield return template.LoadAsync();
        if (!ReferenceEquals(_downloadableDataMenuRef, template))
            yield break;
        _downloadableDataMenu = Make<UIDownloadableDataMenu>(template);
        if (DownloadableDataMenu is { } menu)
            OnDownloadableDataMenuInstanciated(menu);
        else
            UnloadDownloadableDataMenu();
    }

    protected IEnumerator LoadDownloadableDataBackgroundMenuAsync()
    {
        if (_downloadableDataBackgroundMenuRef is not null)
            yield break;
        IAsyncRef template = new IAsyncRef { FilePath = _dowloadableDataBackgroundMenuAssetBundleName };
        _downloadableDataBackgroundMenuRef = template;
        yield return template.LoadAsync();
        if (!ReferenceEquals(_downloadableDataBackgroundMenuRef, template))
            yield break;
        // The download finished before its banner was loaded.
        if (!MustEnableSilentDownloadBackgroundMenu())
        {
            UnloadDownloadableDataBackgroundMenu();
            yield break;
        }
        _downloadableDataBackgroundMenu = Make<UIDownloadableDataBackgroundMenu>(template);
        BackgroundMenu?.ShowMenu(Operations!);
    }

    protected virtual void OnDownloadableDataMenuInstanciated(UIDownloadableDataMenu menu)
    {
        if (MustEnableMenu())
            menu.ShowDownloading(OnDownloadingMenuCancel, OnDownloadingMenuClose, OnDownloadingMenuRetry, Operations!);
    }

    protected void UnloadDownloadableDataMenu()
    {
        if (DownloadableDataMenu is { } menu)
            Destroy(menu.SceneObject);
        _downloadableDataMenu = null;
        _downloadableDataMenuRef?.Unref();
        _downloadableDataMenuRef = null;
    }

    protected void UnloadDownloadableDataBackgroundMenu()
    {
        if (BackgroundMenu is { } banner)
        {
            banner.HideMenu();
            Destroy(banner.SceneObject);
        }
        _downloadableDataBackgroundMenu = null;
        _downloadableDataBackgroundMenuRef?.Unref();
        _downloadableDataBackgroundMenuRef = null;
    }

    private T? Make<T>(IAsyncRef template)
        where T : Component
    {
        if (template.Resource is not { Status: AsyncResourceStatus.Loaded } || template.InstantiateAsset<SceneObject>() is not { } instance)
            return null;
        instance.Transform.SetParent(Transform, keepWorldPlace: false);
        return instance.GetComponentInChildren<T>(includeInactive: true);
    }
}
