using Engine;

// The build calls this for every program that ships the content: where it lies, and where its packed form goes.
if (args is not [var content, var output])
{
    Console.Error.WriteLine("Packing CONTENT OUTPUT");
    return 1;
}

try
{
    ContentPacker.Pack(content, output);
    return 0;
}
catch (InvalidDataException e)
{
    // In the form that the build shows as an error of its own.
    Console.Error.WriteLine($"{content} : error CONTENT : {e.Message}");
    return 1;
}
