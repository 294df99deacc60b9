using System.Net;
using System.Net.Sockets;

namespace Lumora.Server;

/// <summary>Limits how much of something shared, such as connections, is in use at a time, by each address and by all together.</summary>
internal sealed class Shares(long mostOfOne, long mostInAll)
{
    private sealed class Share(Shares shares, IPAddress owner, long amount) : IDisposable
    {
        private int _isGivenBack;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref _isGivenBack, 1) == 0)
                shares.GiveBack(owner, amount);
        }
    }

    private readonly Dictionary<IPAddress, long> _taken = [];
    private readonly Lock _lock = new();
    private long _inAll;

    /// <summary>Returns the address that a caller counts under. For IPv6 it is the network's, whose addresses all belong to one owner.</summary>
    public static IPAddress HomeOf(IPAddress? address) => address switch
    {
        null => IPAddress.None,
        { IsIPv4MappedToIPv6: true } => address.MapToIPv4(),
        { AddressFamily: AddressFamily.InterNetworkV6 } => new([.. address.GetAddressBytes()[..8], .. new byte[8]]),
        _ => address,
    };

    /// <summary>Takes an amount until the result is disposed. Returns null when not so much is left.</summary>
    public IDisposable? Take(IPAddress? address, long amount)
    {
        var owner = HomeOf(address);
        lock (_lock)
        {
            var taken = _taken.GetValueOrDefault(owner) + amount;
            if (taken > mostOfOne || _inAll + amount > mostInAll)
                return null;
            (_taken[owner], _inAll) = (taken, _inAll + amount);
        }
        return new Share(this, owner, amount);
    }

    private void GiveBack(IPAddress owner, long amount)
    {
        lock (_lock)
        {
            _inAll -= amount;
            var taken = _taken.GetValueOrDefault(owner) - amount;
            if (taken == 0)
                _taken.Remove(owner);
            else
                _taken[owner] = taken;
        }
    }
}
