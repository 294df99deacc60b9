using Engine;

// The build runs this for every program that ships the content, with the folder of the content and the one for its packed form.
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
    // The build shows a line of this form as an error of its own.
    Console.Error.WriteLine($"{content} : error CONTENT : {e.Message}");
    return 1;
}
