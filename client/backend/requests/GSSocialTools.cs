using System.Text.RegularExpressions;
using MessageBoard;
using Social;
using Zorvik.GameManagement;

namespace Zorvik.Network;

/// <summary>Provides the names of social networks for requests and error messages.</summary>
public static partial class GSSocialTools
{
    private const string SocialNetwork = "%%socialNetwork%%";

    public static string GetBackendExternalIdentifier(SocialType socialType) =>
        socialType switch
        {
            SocialType.Facebook => "FB",
            SocialType.GameCenter => "GC",
            SocialType.GooglePlay => "GY",
            _ => throw new NotImplementedException($"[{nameof(GSSocialTools)}] Provided social type ({socialType}) is not handled."),
        };

    /// <summary>Returns a name for players to read.</summary>
    public static string NameOf(SocialType socialType) =>
        SocialManager.TryGetInstance?.GetAvailableSocialAPI<FacebookAPI>() is { } way && socialType == way.ApiType
            ? way.Network.Name
            : InnerCapitalRegex().Replace(socialType.ToString(), " $1");

    /// <summary>Shows that the connection to a social network has failed, unless another error is shown already.</summary>
    public static void ShowConnectionError(SocialType socialType)
    {
        IErrorGameContext? errors = GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>();
        if (errors is { CurrentErrorWeight: not NetworkError.NetworkErrorWeight.None })
            return;
        ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            "SOCIAL_CONNECTIONERROR",
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        Name(dialog, socialType);
    }

    /// <summary>Inserts the network's name into the texts of an error.</summary>
    internal static void Name(ConfirmDialogData? dialog, SocialType socialType)
    {
        string name = NameOf(socialType);
        dialog?.AddReplacementString([DialogTextPart.Title, DialogTextPart.Body], [SocialNetwork, SocialNetwork], [name, name]);
    }

    [GeneratedRegex(@"(\B[A-Z])")]
    private static partial Regex InnerCapitalRegex();
}
