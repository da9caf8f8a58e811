using System.Security.Cryptography;
using System.Text;
using QuorProfile;
using Zorvik.Racing.Rendering.Sticker;
using Zorvik.Rendering.Sticker;
using Zorvik.Security;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Buttons with which developers edit a livery, save it to a file and apply it to the player's cars.</summary>
public sealed partial class StickerDebugger : IStickerDebugger
{
    private const string Folder = "Debug/Graphics";
    private const string FileName = "StickerDescription";

    private Sticker? _sticker;
    private IStickerOperation? _pendingOperation;
    private IStickerDescription _description = StickerHelper.CreateStickerDescription();

    public IStickerDescription Description => _description;
    public IStickerOperation? PendingOperation => _pendingOperation;

    // Antialiasing of the livery.
    public bool AAEnabled
    {
        get => _description.AASettings.Enabled;
        set => _description.AASettings.Enabled = value;
    }

    public float AAThresold
    {
        get => _description.AASettings.Thresold;
        set => _description.AASettings.Thresold = value;
    }

    public float AAThresoldMin
    {
        get => _description.AASettings.ThresoldMin;
        set => _description.AASettings.ThresoldMin = value;
    }

    public float AASharpness
    {
        get => _description.AASettings.Sharpness;
        set => _description.AASettings.Sharpness = value;
    }

    public int AAPassCount
    {
        get => _description.AASettings.PassCount;
        set => _description.AASettings.PassCount = value;
    }

    private static string FilePath => FileManager.GetPersistentDataFilePath(Folder, FileName);

    public override void SetSticker(ISticker sticker)
    {
        if (sticker is not Sticker own)
            return;
        _sticker = own;
        own.UpdateGraphics();
        own.SetDescription(_description);
    }

    /// <summary>Selects the first livery below this object for editing.</summary>
    public void Initialize()
    {
        if (GetComponentInChildren<Sticker>(includeInactive: true) is { } found)
            SetSticker(found);
    }

    public void Clear()
    {
        _pendingOperation = null;
        _description.Operations.Clear();
        if (_sticker == null)
            return;
        if (_sticker.HasPendingOperation())
            _sticker.CancelPendingOperation();
        else
            _sticker.GenerateSticker();
    }

    /// <summary>Starts to place a sticker. Only one can be placed at a time.</summary>
    public void AddPendingOperation(StickerOperationType type)
    {
        _pendingOperation = StickerOperationFactory.Instantiate(type);
        if (_pendingOperation is StickerOperation flat)
            flat.Resource.ResourceName = StickerChoices.Resources[0];
        else if (_pendingOperation is StickerSymmetryOperation both)
            both.Left.Resource.ResourceName = both.Right.Resource.ResourceName = StickerChoices.Resources[0];
        if (_sticker == null)
            return;
        if (_sticker.HasPendingOperation())
            _sticker.CancelPendingOperation();
        _sticker.AddPendingOperation(_pendingOperation);
    }

    public void ValidatePendingOperation()
    {
        _sticker?.ValidatePendingOperation();
        _pendingOperation = null;
    }

    public void CancelPendingOperation()
    {
        _sticker?.CancelPendingOperation();
        _pendingOperation = null;
    }

    // The Text methods save the livery as encrypted text, the other methods as a serialised object.

    public void SerializeDescription() => FileUtils.SaveBytesToDisk(FilePath, DtdTools.Serialize(_description));

    public void DeserializeDescription()
    {
        if (DtdTools.Deserialize<IStickerDescription>(FileUtils.ReadBytesFromDisk(FilePath)) is { } read)
            _description = read;
        Show();
    }

    public void TextSerializeDescription() =>
        FileUtils.SaveBytesToDisk(FilePath, Crypto.Encrypt(Encoding.UTF8.GetBytes(_description.Serialize())));

    public void TextDeserializeDescription()
    {
        if (ReadText())
            Show();
    }

    /// <summary>Applies the livery in the file to all of the player's cars.</summary>
    public void AddToProfile()
    {
        if (!ReadText() || GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        foreach (QuorVehicleProfile car in player.Vehicles)
            car.Sticker = _description;
    }

    private bool ReadText()
    {
        try
        {
            _description.Deserialize(Encoding.UTF8.GetString(Crypto.Decrypt(FileUtils.ReadBytesFromDisk(FilePath))));
            return true;
        }
        catch (Exception error) when (error is IOException or CryptographicException)
        {
            Logger.LogError(nameof(StickerDebugger), $"Cannot read the livery: {error.Message}", error);
            return false;
        }
    }

    private void Show()
    {
        if (_sticker == null)
            return;
        _sticker.SetDescription(_description);
        _sticker.GenerateSticker();
    }
}
