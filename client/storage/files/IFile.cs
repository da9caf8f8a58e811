using System.Globalization;
using System.Security.Cryptography;
using System.Text;

/// <summary>A game-data file: a named, versioned piece of content, such as a catalog entry, a language or a ghost.</summary>
public sealed partial class IFile
{
    public const string Extension = ".nfi";

    /// <summary>Subfolder of the ghosts.</summary>
    public const string GhostsFolder = "Ghosts/";

    private byte[]? _content;

    /// <summary>Path within the folder of the game-data files, without the extension. For example "Ghosts/1/2/x".</summary>
    public string Name { get; set; } = "";
    public string Version { get; set; } = FileManager.DefaultFileVersion;

    /// <summary>Id assigned by the server; 0 if there is none yet.</summary>
    public int UniqueId { get; set; }
    public IFileCategory Category { get; set; }

    /// <summary>Hash of the content: 32 hexadecimal digits in upper case. It is kept when the content is removed.</summary>
    public string Md5Hash { get; private set; } = "";

    /// <summary>The category's number, as sent by servers. An empty string means the default.</summary>
    public string CategoryString
    {
        get => ((int)Category).ToString(CultureInfo.InvariantCulture);
        set => Category = value.Length == 0 ? IFileCategory.Default : (IFileCategory)int.Parse(value, CultureInfo.InvariantCulture);
    }

    public byte[]? BytesContent
    {
        get => _content;
        set
        {
            _content = value;
            if (value is not null)
                Md5Hash = Convert.ToHexString(MD5.HashData(value));
        }
    }

    public string TextContent
    {
        get => _content is null ? "" : Encoding.UTF8.GetString(_content);
        set => BytesContent = Encoding.UTF8.GetBytes(value);
    }

    public static IFileCategory[] GetAllCategories() =>
        [.. Enum.GetValues<IFileCategory>().Where(static category => category != IFileCategory.Default)];

    public bool HasUniqueID() => UniqueId != 0;
}
