namespace Zorvik.Assets.WorldMap;

/// <summary>A sample profile for developers who test saving. It has the format of the response to a login.</summary>
internal sealed class ExampleProfile : ContentPiece
{
    private const string Player = """
        {
          "Player": {
            "authLogin": "example", "isInTutorial": "False", "lastSelectedCarId": "7", "validationDate": "", "countryCode": "FR", "language": "fra",
            "creationDate": "", "modificationDate": "", "lastLoginDate": "", "flagCountryCode": "FR", "playerSettings": "0"
          },
          "Vehicles": [], "jobProfile": [], "rewards": [], "challenges": [], "achievements": [], "inventory": [],
          "wallets": { "wallet": { "kivoTickets": 40, "resourcePoints": 500, "xp": 6000 } },
          "progression": [{ "UID": "1", "discovered": "True", "events": [
            { "UID": "10", "races": [{ "UID": "101", "stars": "2" }, { "UID": "102", "stars": "1" }] }] }],
          "purchasedContexts": { "contexts": [] }
        }
        """;

    public override void Build(ContentOutput content) =>
        content.File("Scripts/Savegame/ExamplePlayerProfile.json", System.Text.Encoding.UTF8.GetBytes(Player));
}
