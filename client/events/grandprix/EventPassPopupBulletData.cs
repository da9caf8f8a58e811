using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>An advantage of a season's pass, shown with two lines of text and a picture.</summary>
public sealed class EventPassPopupBulletData : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal string _bulletTextIdentifier = "";

    [DtdSerializeField]
    internal string _bulletSubTextIdentifier = "";

    [DtdSerializeField]
    internal string _bulletBundlePath = "";

    public string BulletText
    {
        get => _bulletTextIdentifier;
        set => _bulletTextIdentifier = value;
    }

    public string BulletSubText
    {
        get => _bulletSubTextIdentifier;
        set => _bulletSubTextIdentifier = value;
    }

    public string BulletBundlePath
    {
        get => _bulletBundlePath;
        set => _bulletBundlePath = value;
    }

    public void Clone(EventPassPopupBulletData source)
    {
        BulletText = source.BulletText;
        BulletSubText = source.BulletSubText;
        BulletBundlePath = source.BulletBundlePath;
    }

    public void Delete()
    {
        BulletText = "";
        BulletSubText = "";
        BulletBundlePath = "";
    }
}
