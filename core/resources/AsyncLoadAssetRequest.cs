using System.Collections;

namespace Zorvik.Common;

/// <summary>Loads one asset from an open bundle. Yield it in a routine, then read <see cref="Asset"/>.</summary>
public sealed class AsyncLoadAssetRequest<T>(AsyncResource asyncResource, string assetName) : IEnumerator
    where T : EngineObject
{
    private T? _asset;
    private string _assetName = assetName;
    private AsyncResource? _asyncResource = asyncResource;
    private AssetLoading? _request;

    public T? Asset => _asset;

    object? IEnumerator.Current => _asset;

    public bool MoveNext()
    {
        if (_request is null)
        {
            if (_asyncResource?.AssetBundle is not { } bundle || bundle == null)
                return false;
            _request = _assetName.Length == 0 ? bundle.LoadAllInBackground<T>() : bundle.LoadInBackground<T>(_assetName);
        }
        if (!_request.IsDone)
            return true;
        _asset = _request.Asset as T;
        _request = null;
        return false;
    }

    /// <summary>Clears the request, which can't be used again.</summary>
    public void Reset()
    {
        _asset = null;
        _asyncResource = null;
        _request = null;
        _assetName = "";
    }
}
