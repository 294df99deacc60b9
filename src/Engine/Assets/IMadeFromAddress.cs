namespace Engine;

/// <summary>An asset that needs no file: where none lies at an address, one is made from the address alone, once a run.</summary>
public interface IMadeFromAddress
{
    void MakeFrom(string address);
}
