namespace Zorvik.Assets.Texts;

// Texts of posts and notifications.
internal static partial class GameTexts
{
    private static readonly GameText[] Posts =
    [
        new(
            "PUSH_NEWFLASHEVENT",
            "%%playerNickname%%, a new daily event is open.",
            "%%playerNickname%%, une nouvelle épreuve du jour est ouverte.",
            "%%playerNickname%%, ein neues Rennen des Tages ist offen.",
            "%%playerNickname%%, hay un nuevo evento del día.",
            "%%playerNickname%%, c'è un nuovo evento del giorno."
        ),
        new(
            "PUSH_CONNECTIONREMINDER",
            "%%playerNickname%%, your car is waiting on the grid.",
            "%%playerNickname%%, votre voiture vous attend sur la grille.",
            "%%playerNickname%%, dein Auto wartet in der Startaufstellung.",
            "%%playerNickname%%, tu coche te espera en la parrilla.",
            "%%playerNickname%%, la tua auto ti aspetta in griglia."
        ),
        new(
            "SOCIAL_POST_LEVELUP",
            "%%playerNickname%% has reached level %%playerLevel%% in Kivo Racing!",
            "%%playerNickname%% a atteint le niveau %%playerLevel%% dans Kivo Racing !",
            "%%playerNickname%% hat in Kivo Racing Level %%playerLevel%% erreicht!",
            "¡%%playerNickname%% ha alcanzado el nivel %%playerLevel%% en Kivo Racing!",
            "%%playerNickname%% ha raggiunto il livello %%playerLevel%% in Kivo Racing!"
        ),
        new(
            "SOCIAL_POST_CHAMPIONSHIP",
            "%%playerNickname%% has won %%championshipName%% in Kivo Racing!",
            "%%playerNickname%% a remporté le championnat %%championshipName%% dans Kivo Racing !",
            "%%playerNickname%% hat in Kivo Racing die Meisterschaft %%championshipName%% gewonnen!",
            "¡%%playerNickname%% ha ganado el campeonato %%championshipName%% en Kivo Racing!",
            "%%playerNickname%% ha vinto il campionato %%championshipName%% in Kivo Racing!"
        ),
    ];
}
