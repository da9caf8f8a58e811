namespace Zorvik.Assets.Texts;

// What players post.
internal static partial class GameTexts
{
    private static readonly GameText[] Posts =
    [
        new("SOCIAL_POST_LEVELUP", "%%playerNickname%% has reached level %%playerLevel%% in Kivo Racing!",
            "%%playerNickname%% a atteint le niveau %%playerLevel%% dans Kivo Racing !",
            "%%playerNickname%% hat in Kivo Racing Stufe %%playerLevel%% erreicht!",
            "¡%%playerNickname%% ha alcanzado el nivel %%playerLevel%% en Kivo Racing!",
            "%%playerNickname%% ha raggiunto il livello %%playerLevel%% in Kivo Racing!"),
        new("SOCIAL_POST_CHAMPIONSHIP", "%%playerNickname%% has won the championship %%championshipName%% in Kivo Racing!",
            "%%playerNickname%% a remporté le championnat %%championshipName%% dans Kivo Racing !",
            "%%playerNickname%% hat in Kivo Racing die Meisterschaft %%championshipName%% gewonnen!",
            "¡%%playerNickname%% ha ganado el campeonato %%championshipName%% en Kivo Racing!",
            "%%playerNickname%% ha vinto il campionato %%championshipName%% in Kivo Racing!"),
    ];
}
