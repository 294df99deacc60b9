using System.Security.Claims;

namespace Lumora.Server;

/// <summary>The players' mail. No request sends one: only the server's own code does.</summary>
public sealed class Mails
{
    /// <param name="Attachment">What comes with the mail, as a JSON text.</param>
    private sealed record Mail(string Id, int Code, string Title, string Description, string Attachment, bool Claimed, bool Read, string ExpiredAt = "");

    private readonly Database _database;

    internal Mails(Database database) => _database = database;

    /// <summary>Sends a mail to a player and returns its id.</summary>
    public string Send(string player, int code, string title, string description, string attachment)
    {
        var id = Guid.NewGuid().ToString();
        _database.Change("INSERT INTO mails VALUES ($1, $2, $3, $4, $5, $6, 0)", id, player, code, title, description, attachment);
        return id;
    }

    internal IResult List(ClaimsPrincipal caller) => Results.Ok(_database.Read(
        "SELECT id, code, title, description, attachment, claimed FROM mails WHERE player = $1 ORDER BY rowid",
        static row => new Mail(row.GetString(0), row.GetInt32(1), row.GetString(2), row.GetString(3), row.GetString(4), Claimed: row.GetBoolean(5), Read: row.GetBoolean(5)),
        Accounts.PlayerOf(caller)));

    /// <summary>Marks a mail as claimed. For another player's mail the answer is the same as for one that does not exist.</summary>
    internal async Task<IResult> Claim(HttpContext context, ClaimsPrincipal caller, string id) =>
        await _database.Together(context, () => _database.Change("UPDATE mails SET claimed = 1 WHERE id = $1 AND player = $2", id, Accounts.PlayerOf(caller)) > 0) ? Results.NoContent() : Results.NotFound();
}
