/*
 * Turns a device id into a player and a signed token, and later turns that token back into the
 * player. LogIn finds or adds the player by the hash of the device id and answers with a token
 * whose subject is the player's id. CheckTokens sets the rules by which later requests are
 * accepted, and PlayerOf reads the subject from them. Issuer, key, algorithm and clock are shared
 * by both sides, so a change to one must reach the other.
 */
using System.Security.Claims;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Authentication.JwtBearer;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Lumora.Server;

/// <summary>Logs players in and renames them. The device id is a player's only credential, and nothing but its hash is kept.</summary>
internal sealed class Accounts(Database database, Newcomers newcomers, string serverKey, string signingSecret, TimeProvider time)
{
    public sealed record Login(string ServerKey, string DeviceId);
    /// <summary>A request for another name. The game also sends a user name, which is its device id and is not read.</summary>
    public sealed record Update(string DisplayName);

    private const string Issuer = "Lumora";
    private const int LongestName = 64;

    private static readonly TimeSpan TokenLife = TimeSpan.FromDays(7);

    private readonly SymmetricSecurityKey _signingKey = new(Encoding.UTF8.GetBytes(signingSecret));

    public static string PlayerOf(ClaimsPrincipal caller) => caller.FindFirstValue(JwtRegisteredClaimNames.Sub) ?? "";

    public void CheckTokens(JwtBearerOptions options)
    {
        // Without the mapping the subject claim keeps its short name, under which PlayerOf looks
        // for it.
        options.MapInboundClaims = options.IncludeErrorDetails = false;
        options.TokenValidationParameters = new()
        {
            ValidIssuer = Issuer,
            ValidAudience = Issuer,
            IssuerSigningKey = _signingKey,
            ValidAlgorithms = [SecurityAlgorithms.HmacSha256],
            LifetimeValidator = (_, expires, _, _) => expires > time.GetUtcNow().UtcDateTime,
        };
        options.Events = new()
        {
            // A valid token may come from a database that has been deleted since.
            OnTokenValidated = context =>
            {
                if (database.Read("SELECT 1 FROM players WHERE id = $1", static _ => true, PlayerOf(context.Principal!)) is [])
                    context.Fail("Unknown player");
                return Task.CompletedTask;
            },
        };
    }

    /// <summary>Logs a device in. A device that is new becomes a new player.</summary>
    public async Task<IResult> LogIn(HttpContext context, Login login)
    {
        // FixedTimeEquals returns at once for different lengths. Hashing makes both sides 32
        // bytes, so the time tells nothing about the key's length.
        if (!CryptographicOperations.FixedTimeEquals(Hash(login.ServerKey), Hash(serverKey)))
            return Results.Unauthorized();
        if (login.DeviceId.Length is < 16 or > 128)
            return Results.BadRequest();

        var device = Convert.ToHexStringLower(Hash(login.DeviceId));
        var player = Find(device);
        // A known device needs no turn for changes. For a new one the search is repeated inside
        // the turn, because another request of the same device may have added it meanwhile, and a
        // second insert would break the UNIQUE device_hash.
        if (player is null && !await database.Together(context, () => (player = Find(device)) is not null || Add(context, player = Guid.NewGuid().ToString(), device)))
            return Results.Text("There is no room for new players. Try again tomorrow.", statusCode: StatusCodes.Status503ServiceUnavailable);
        return Results.Ok(new { Token = TokenFor(player!) });
    }

    public async Task<IResult> Rename(HttpContext context, ClaimsPrincipal caller, Update update)
    {
        if (update.DisplayName.Length is 0 or > LongestName || update.DisplayName.Any(char.IsControl))
            return Results.BadRequest();
        await database.Together(context, () => database.Change("UPDATE players SET display_name = $2 WHERE id = $1", PlayerOf(caller), update.DisplayName) > 0);
        return Results.NoContent();
    }

    private static byte[] Hash(string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text));

    private string? Find(string device) => database.Read("SELECT id FROM players WHERE device_hash = $1", static row => row.GetString(0), device).SingleOrDefault();

    /// <summary>
    /// The player comes first, because rows in newcomers refer to players. When newcomers.Add
    /// returns false, Together takes the insert back as well.
    /// </summary>
    private bool Add(HttpContext context, string player, string device) =>
        database.Change("INSERT INTO players (id, device_hash) VALUES ($1, $2)", player, device) > 0 && newcomers.Add(context, player);

    /// <summary>
    /// The default times would come from the system's clock. Only the expiry is set, from the same
    /// clock that CheckTokens compares it with.
    /// </summary>
    private string TokenFor(string player) => new JsonWebTokenHandler { SetDefaultTimesOnTokenCreation = false }.CreateToken(new SecurityTokenDescriptor
    {
        Issuer = Issuer,
        Audience = Issuer,
        Claims = new Dictionary<string, object> { [JwtRegisteredClaimNames.Sub] = player },
        Expires = time.GetUtcNow().UtcDateTime + TokenLife,
        SigningCredentials = new(_signingKey, SecurityAlgorithms.HmacSha256),
    });
}
