using Analytics;
using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace SocialGameplay;

// Operations on social networks. An operation fails immediately if its network can't be used.
public sealed partial class SocialGameplayManager
{
    private FacebookAPI? Facebook => FindUsable(SocialType.Facebook) as FacebookAPI;

    public void FetchFriends(SocialType socialType, Action<SocialType, Result>? callback)
    {
        if (FindUsable(socialType) is { } network)
            network.FetchFriends(askForPermission: false, result => callback.Alive?.Invoke(socialType, Convert(result)));
        else
            callback.Alive?.Invoke(socialType, Result.Failed);
    }

    public void OpenAppInvites(string imageUrl, Action<Result>? callback)
    {
        if (Facebook is { } network)
        {
            network.SendInvite(new FacebookAppInvite(ExternalLinksHelper.GetFacebookAppInviteUrl(), imageUrl), result =>
                callback.Alive?.Invoke(Convert(result))
            );
        }
        else
        {
            callback.Alive?.Invoke(Result.Failed);
        }
    }

    public void ReadPendingRequests(Action<Result, Request[]?>? callback)
    {
        if (Facebook is { } network)
            network.ReadPendingRequests((result, requests) => callback.Alive?.Invoke(Convert(result), requests));
        else
            callback.Alive?.Invoke(Result.Failed, null);
    }

    public void DeletePendingRequest(Request request) => Facebook?.DeletePendingRequests(request);

    public void DeleteAllPendingRequests() => Facebook?.DeleteAllPendingRequests();

    /// <summary>Returns the post with this ID in the player's language, or null if there is none.</summary>
    /// <param name="reservedStrings">Placeholders in the post. Their texts are in <paramref name="replacementStrings"/>, in the same order.</param>
    public PublicationContainer? GeneratePublication(
        PublicationContext type,
        SocialCarouselContext context,
        string publicationUID,
        string[] reservedStrings,
        string[] replacementStrings
    )
    {
        if (_publicationDatabase == null || _publicationDatabase.GetPublicationParameters(publicationUID) is not { } post)
            return null;
        var publication = new Publication(post.PublicationType);
        string message = post.ShouldUseMessage ? Fill(post.MessageText) : "";
        switch (post.PublicationType)
        {
            case Publication.Type.Message:
                publication.BuildMessage(message);
                break;
            case Publication.Type.Link:
                publication.BuildLink(
                    post.Link,
                    Fill(post.LinkName),
                    post.LinkImage,
                    Fill(post.LinkCaption),
                    Fill(post.LinkDescription),
                    Fill(post.LinkActionName),
                    post.LinkAction,
                    target: ""
                );
                break;
            case Publication.Type.Image:
                publication.BuildMessageWithImage(message, post.ImagePath);
                break;
            case Publication.Type.Story:
                publication.BuildStoryWithImageUrl(
                    post.StoryAction,
                    post.StoryObject,
                    post.StoryCustomURL,
                    Fill(post.StoryTitle),
                    Fill(post.StoryMessage),
                    post.ImagePath
                );
                break;
        }
        return new PublicationContainer(publication, type, context);

        string Fill(LocalizedString localized)
        {
            string text = localized.Text;
            foreach ((string placeholder, string replacement) in reservedStrings.Zip(replacementStrings))
                text = text.Replace(placeholder, replacement, StringComparison.Ordinal);
            return text;
        }
    }

    public void Publish(PublicationContainer? container, Action<Result>? callback)
    {
        if (container is null || Facebook is not { } network)
        {
            callback.Alive?.Invoke(Result.Failed);
            return;
        }
        network.Publish(container.Publication, askForPermission: true, state =>
        {
            Result result = Convert(state);
            _facebookPublished.Alive?.Invoke(result, container);
            if (result == Result.Success)
                SendSharingAnalytics(SocialType.Facebook, container.Context);
            callback.Alive?.Invoke(result);
        });
    }

    // Achievements of the platforms' game services.

    public void GetAchievements(SocialType socialType, Action<Result, Achievement[]?>? callback)
    {
        if (GetAchievementAPI(socialType) is { } service)
            service.GetAchievements((result, achievements) => callback.Alive?.Invoke(Convert(result), achievements));
        else
            callback.Alive?.Invoke(Result.Failed, null);
    }

    public void RevealAchievement(SocialType socialType, Achievement achievement, Action<Result, Achievement?>? callback)
    {
        if (GetAchievementAPI(socialType) is { } service)
            service.RevealAchievement(achievement, (result, revealed) => callback.Alive?.Invoke(Convert(result), revealed));
        else
            callback.Alive?.Invoke(Result.Failed, null);
    }

    /// <param name="progress">Percent.</param>
    public void ReportAchievementProgress(
        SocialType socialType,
        Achievement achievement,
        double progress,
        Action<Result, Achievement?>? callback
    )
    {
        if (GetAchievementAPI(socialType) is { } service)
        {
            service.ReportAchievementProgress(achievement, progress, (result, reported) =>
                callback.Alive?.Invoke(Convert(result), reported)
            );
        }
        else
        {
            callback.Alive?.Invoke(Result.Failed, achievement);
        }
    }

    public void ResetAllAchievements(SocialType socialType, Action<Result>? callback)
    {
        if (GetAchievementAPI(socialType) is { } service)
            service.ResetAllAchievements(result => callback.Alive?.Invoke(Convert(result)));
        else
            callback.Alive?.Invoke(Result.Failed);
    }

    public void ShowAchievementUI(SocialType socialType) => GetAchievementAPI(socialType)?.ShowAchievementUI();

    private IAchievementAPI? GetAchievementAPI(SocialType socialType) => FindUsable(socialType) as IAchievementAPI;
}
