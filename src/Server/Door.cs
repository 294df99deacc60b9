using System.Net;
using System.Text;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Features;

namespace Lumora.Server;

/// <summary>
/// Keeps any client from taking the place of the others. It limits the connections of an address, the text that it has on its way, and the time of
/// each request. A client that sends or reads slowly, or never, holds no more than that.
/// </summary>
internal sealed class Door(ServerOptions options)
{
    /// <summary>Marks a connection that is refused because there are too many.</summary>
    private sealed class Refusal;

    /// <summary>
    /// The number of characters that the requests of one address may always hold at a time, enough for the largest save.
    /// </summary>
    private const long LeastTextOfOne = 40 << 20;
    /// <summary>
    /// The number of characters that an address may hold for each connection that it may have, enough for a usual save. It counts where this makes
    /// more than <see cref="LeastTextOfOne"/>.
    /// </summary>
    private const long TextOfAConnection = 400_000;
    /// <summary>The greatest number of characters that the requests of all addresses together may hold at a time.</summary>
    private const long MostTextInAll = 256 << 20;

    private static readonly TimeSpan TimeToRefuse = TimeSpan.FromSeconds(5);

    private readonly Shares _guests = new(options.ConnectionsPerAddress, options.Connections), _refused = new(10, 100);
    private readonly Shares _texts = new(Math.Max(LeastTextOfOne, options.ConnectionsPerAddress * TextOfAConnection), MostTextInAll);

    /// <summary>Limits the connections. A few above the limit are told why they are refused. All others are closed at once.</summary>
    public ConnectionDelegate Guard(ConnectionDelegate next) => async connection =>
    {
        var address = (connection.RemoteEndPoint as IPEndPoint)?.Address;
        using var place = _guests.Take(address, 1);
        if (place is not null)
        {
            await next(connection);
            return;
        }

        using var doorstep = _refused.Take(address, 1);
        if (doorstep is null)
            return;
        connection.Features.Set(new Refusal());
        using var end = new Timer(_ => connection.Abort(), null, TimeToRefuse, Timeout.InfiniteTimeSpan);
        await next(connection);
    };

    public async Task Guard(HttpContext context, RequestDelegate next)
    {
        if (context.Features.Get<Refusal>() is not null)
            await Refuse(context, StatusCodes.Status503ServiceUnavailable, "Too many connections. Close some, or try again later.");
        else if (!IsKnown(context.Request.GetTypedHeaders().ContentType?.Charset.Value))
            await Refuse(context, StatusCodes.Status400BadRequest, "The charset is unknown.");
        else if (!TryHold(context, LengthOf(context)))
            await Refuse(context, StatusCodes.Status503ServiceUnavailable, "Too much at a time. Read the answers, or try again later.");
        else
        {
            using var end = new Timer(_ => context.Abort(), null, options.LongestRequest, Timeout.InfiniteTimeSpan);
            await next(context);
        }
    }

    /// <summary>Reserves room for text until the answer to the request has been read. Returns false when there is not enough left.</summary>
    public bool TryHold(HttpContext context, long characters)
    {
        if (_texts.Take(context.Connection.RemoteIpAddress, characters) is not { } share)
            return false;
        context.Response.RegisterForDispose(share);
        return true;
    }

    // A request that does not tell its length may only be short.
    private static long LengthOf(HttpContext context)
    {
        if (context.Features.Get<IHttpRequestBodyDetectionFeature>() is not { CanHaveBody: true })
            return 0;
        if (context.Request.ContentLength is { } length)
            return Math.Min(length, GameServer.LargestRequest);
        context.Features.Get<IHttpMaxRequestBodySizeFeature>()!.MaxRequestBodySize = TextOfAConnection;
        return TextOfAConnection;
    }

    private static bool IsKnown(string? charset)
    {
        try
        {
            return charset is null || Encoding.GetEncoding(charset) is not null;
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException)
        {
            return false;
        }
    }

    private static Task Refuse(HttpContext context, int status, string reason)
    {
        context.Response.StatusCode = status;
        context.Response.Headers.Connection = "close";
        return context.Response.WriteAsync(reason);
    }
}
