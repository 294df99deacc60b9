using Engine;

namespace Trying;

/// <summary>A device whose state the test sets, and that remembers which addresses the game opened.</summary>
public sealed class TestDevice : DeviceServices
{
    public readonly List<Uri> Opened = [];
    public bool Online = true;
    public int Free = -1;
    public string Language = "en-US";

    public override bool IsOnline => Online;
    public override int FreeStorage => Free;
    public override string Locale => Language;

    public override bool Open(Uri address)
    {
        Opened.Add(address);
        return true;
    }
}
