using Vehicle;

namespace Zorvik.UI;

/// <summary>Background images by car class. If there are several, one is picked at random.</summary>
public sealed class VehicleClassImageDatabase : DataAsset
{
    private static readonly Class[] _classes = [.. Enum.GetValues<Class>().Order()];
    private static readonly SubClass[] _subClasses = [.. Enum.GetValues<SubClass>().Order()];

    /// <summary>First part of every image's bundle path. The file name follows it.</summary>
    [Authored]
    internal string _bundlePath = "";

    // One for each class, in ascending order.
    [Authored]
    internal ImageInfos[] _classImageInfos = [.. _classes.Select(static _ => new ImageInfos())];

    [Authored]
    internal ImageInfos[] _subClassImageInfos = [.. _subClasses.Select(static _ => new ImageInfos())];

    public string GetClassImageBundlePath(Class vehicleClass) => GetRandomPath(_classImageInfos[Array.IndexOf(_classes, vehicleClass)]);

    public string GetSubClassImageBundlePath(SubClass vehicleSubClass) =>
        GetRandomPath(_subClassImageInfos[Array.IndexOf(_subClasses, vehicleSubClass)]);

    private string GetRandomPath(ImageInfos infos) =>
        infos.FileNames.Length == 0 ? "" : _bundlePath + infos.FileNames[SharedRandom.Range(0, infos.FileNames.Length)];

    [Storable]
    public sealed class ImageInfos
    {
        [Authored]
        internal string[] _fileNames = [];

        public string[] FileNames => _fileNames;
    }
}
