/*
 * Tracks a bundle's loading state.
 */
namespace Zorvik.Common;

public enum AsyncResourceStatus
{
    NotLoaded = 0,
    Loaded = 1,
    Loading = 2,
    /// <summary>
    /// Later loads don't retry until _Unload resets this.
    /// </summary>
    LoadingFailed = 3,
}
