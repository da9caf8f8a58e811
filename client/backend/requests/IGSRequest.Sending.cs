using MessageBoard;
using Zorvik.GameManagement;

namespace Zorvik.Network;

// Sends requests to the backend, and handles responses and errors.
public abstract partial class IGSRequest
{
    /// <summary>Sends a game event, such as a purchase, with its attributes.</summary>
    protected void SendEvent(string eventKey, JSONClass? attributes = null) =>
        CustomSend(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.Event,
                [BackendProtocol.EventKey] = eventKey,
                [BackendProtocol.Attributes] = attributes ?? [],
            },
            OnResponse
        );

    /// <summary>Sends a request. Ignores the response if this attempt has ended in the meantime, for example because of a timeout.</summary>
    protected void CustomSend(JSONClass request, Action<JSONNode?> onResponse)
    {
        int tryNumber = TryNumber;
        request[BackendProtocol.RequestId] = _id;
        if (_debugMode)
            Logger.Log(GetType().Name, "Request JSON :\n" + LogSecrets.Mask(request.ToString()));
        GSManager.Instance.Link.Send(request, OnAnswer);

        void OnAnswer(JSONNode? response)
        {
            if (!IsCurrentTry(tryNumber))
            {
                if (response is not null)
                    Logger.LogWarning(GetType().Name, "A response arrived after the request had ended");
                return;
            }
            if (_debugMode)
                Logger.Log(GetType().Name, "Response JSON :\n" + LogSecrets.Mask(response?.ToString() ?? ""));
            try
            {
                onResponse(response);
            }
            catch (Exception error)
            {
                RaiseException(error, "receiving");
            }
        }
    }

    /// <summary>Returns whether responses to this attempt still count.</summary>
    protected bool IsCurrentTry(int tryNumber) => tryNumber == TryNumber && !_isRequestOver;

    /// <summary>Logs an exception, reports it to the backend, and ends the attempt. The player is notified if no other attempt follows.</summary>
    protected void RaiseException(Exception exception, string context)
    {
        Logger.LogError(
            GetType().Name,
            $"An exception ({exception.GetType().Name}) occurred during \"{context}\" of the request : "
                + $"{exception.Message}\n{exception.StackTrace}"
        );
        _hasThrown = true;
        if (this is not GSUploadRequestExceptionRequest && GSManager.HasInstance)
            new GSUploadRequestExceptionRequest(GetType().Name, exception.GetType().Name).SendRequest();
        if (IsOver)
            RaiseError(NetworkError.NetworkErrorType.CodeExceptionError);
        else
            Fail(null);
    }

    /// <summary>Shows an error to the player. Returns its dialog, or null if there is none.</summary>
    protected ConfirmDialogData? RaiseError(NetworkError.NetworkErrorType error, bool replaceIfAny = false)
    {
        if (GameManager.TryGetInstance is not { } game)
            Logger.LogError(GetType().Name, "Unable to raise error as GameManager has no instance.");
        else if (game.GetGameContext<IErrorGameContext>() is { } errors)
            return errors.RaiseError(error, replaceIfAny);
        else
            Logger.LogError(GetType().Name, "Unable to raise error as no error game context was found.");
        return null;
    }

    /// <summary>Ends the attempt or the request, depending on the response.</summary>
    protected void OnResponse(JSONNode? response)
    {
        JSONNode? errors = response?[BackendProtocol.Errors];
        // The services of an earlier version, on another player's machine, may not know the event.
        if (response is null || (errors is not null && !RejectionKeys.Append(BackendProtocol.EventKey).Any(errors.HasKey)))
        {
            Fail(response);
            return;
        }
        if (errors is null)
        {
            Succeed(response);
            return;
        }
        Logger.LogWarning(GetType().Name, $"Refused : {errors}");
        IsRejected = true;
        End(response);
    }
}
