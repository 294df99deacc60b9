namespace Engine;

/// <summary>An asset that needs no file: when none lies at the requested address, it is made from the address alone, once a run.</summary>
public interface IMadeFromAddress
{
    void MakeFrom(string address);
}
