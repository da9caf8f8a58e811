using System.Globalization;

namespace Zorvik.Network;

/// <summary>A row of the error table. Rows with the same code are equal.</summary>
public sealed class HttpError(uint errorCode, string errorId, string errorMessage) : IEquatable<HttpError>
{
    public uint ErrorCode { get; } = errorCode;
    public string ErrorId { get; } = errorId;
    public string ErrorMessage { get; } = errorMessage;

    public bool Equals(HttpError? other) => other is not null && other.ErrorCode == ErrorCode;

    public override bool Equals(object? other) => Equals(other as HttpError);

    public override int GetHashCode() => ErrorCode.GetHashCode();
}

/// <summary>Provides a message for each error code. Stores the last serious error until an error screen handles it.</summary>
public class HttpErrorHandler
{
    internal const string UnknownError = "Unknown Error";

    private readonly List<HttpError> _errorSet = [];
    private readonly HashSet<HttpStatus> _raisedCodes = [HttpStatus.RequestTimeOut, HttpStatus.BadRequest];

    public IReadOnlyList<HttpError> ErrorSet => _errorSet;
    public bool HasPendingError { get; private set; }
    public string PendingErrorMessage { get; private set; } = "";
    public uint PendingErrorCode { get; private set; } = (uint)HttpStatus.OK;

    public virtual void LoadErrors(TextAsset errorFile) => LoadErrorsFromCSV(errorFile);

    /// <summary>Adds the rows of a table: "code;message" on each line after the first. Lines that start with "#" are comments.</summary>
    public virtual void LoadErrorsFromCSV(TextAsset errorFile)
    {
        using var lines = new StringReader(errorFile.Text);
        lines.ReadLine();
        while (lines.ReadLine() is { } line)
        {
            if (line.StartsWith('#'))
                continue;
            string[] cells = line.Split(';', StringSplitOptions.RemoveEmptyEntries);
            if (cells.Length < 2)
                continue;
            if (uint.TryParse(cells[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out uint code))
                _errorSet.Add(new HttpError(code, cells[1], cells[1]));
            else
                Logger.LogError(GetType().Name, $"{errorFile.Name} has no error code in the line \"{line}\"");
        }
    }

    /// <summary>Logs a failure, and stores it if it must be shown to the player.</summary>
    public virtual void HandleError(object caller, uint errorCode, string errorMessage)
    {
        string text = $"{caller} : {errorCode} : {errorMessage}";
        Logger.LogError(GetType().Name, text);
        if (!RaiseError(errorCode))
            return;
        HasPendingError = true;
        PendingErrorMessage = text;
        PendingErrorCode = errorCode;
    }

    /// <summary>Returns whether the player must be notified.</summary>
    public virtual bool RaiseError(uint errorCode) => _raisedCodes.Contains((HttpStatus)errorCode);

    public virtual bool RaiseError(HttpRequest request) => _raisedCodes.Contains((HttpStatus)request.Response.ErrorCode);

    public string GetErrorMessageFromCode(uint errorCode) =>
        _errorSet.Find(error => error.ErrorCode == errorCode)?.ErrorMessage ?? UnknownError;

    public void ClearPendingError()
    {
        HasPendingError = false;
        PendingErrorCode = (uint)HttpStatus.OK;
        PendingErrorMessage = "";
    }
}
