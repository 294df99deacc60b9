/*
 * Drives the TestRail client against a trial server that is created before each test and disposed
 * of after it. A test connects a service, makes its calls, and then compares what the server
 * recorded: the request lines in their order, the bodies, and the runs with their results and
 * files. Failures are provoked as well, to see which exception comes out of the call.
 */
using Lumora.Scenes;
using Lumora.TestRail;

namespace Lumora.Tests;

public class TestRailTests
{
    private TrialTestRail _server = null!;

    [SetUp]
    public void Start() => _server = new();

    [TearDown]
    public void Stop() => _server.Dispose();

    [Test]
    public void ARunIsCreatedFilledAndClosed()
    {
        var service = _server.Connect();
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "a picture");
        // The id must exist, as the case is used for both the run and the result. It is 434737,
        // which the second request line below shows again.
        var lesson = TestRailTutorialCases.GetCaseId("Merge_2")!;

        var run = service.AddNewRun("Evening", new(lesson), "By hand", TrialTestRail.Project);
        var result = service.AddResultForCase(run, lesson, TestRailStatuses.Failed, "The hand pointed at \"nothing\".");
        service.AddAttachmentToResult(result, file);
        Assert.That((string?)service.GetRun(run)["name"], Is.EqualTo("Evening"));
        service.CloseRun(run);
        File.Delete(file);

        // Only the part after "/v2/" is compared: project 7 gets run 1, and that run's first
        // result is 1.
        Assert.That(_server.Requests.Select(r => r.Line.Split("/v2/")[1]),
            Is.EqualTo(["add_run/7", "add_result_for_case/1/434737", "add_attachment_to_result/1", "get_run/1", "close_run/1"]));
        Assert.That(_server.Requests[0].Body, Is.EqualTo("""{"name":"Evening","description":"By hand","include_all":false,"case_ids":["434737"]}"""));
        Assert.That(_server.Requests[1].Body, Is.EqualTo("""{"status_id":"5","comment":"The hand pointed at \"nothing\"."}"""));
        Assert.That(_server.Requests[2].Type, Does.StartWith("multipart/form-data"));
        Assert.That(_server.Requests[4].Body, Is.EqualTo("{}"));
        Assert.That(_server.Runs.Single().IsClosed);
        Assert.That(_server.Runs.Single().Results.Single().Files.Single(), Does.Contain("a picture"));
    }

    [Test]
    public void WhatGoesWrongReachesTheCaller()
    {
        Assert.That(() => _server.Connect("guess").GetRun("1"), Throws.TypeOf<HttpRequestException>().With.Message.Contains("401").And.Message.Contains("Wrong password"));
        Assert.That(() => _server.Connect().GetRuns(TrialTestRail.Project), Throws.TypeOf<InvalidCastException>(), "a list");
        // Counted after the calls above, so that equality below proves that the unknown method was
        // refused before anything was sent.
        var asked = _server.Requests.Length;
        Assert.That(() => new BaseTestRailRequest("PUT", "get_run/1").Execute(new(_server.Address)), Throws.ArgumentException.With.Message.EqualTo("Unknown method"));
        Assert.That(_server.Requests, Has.Length.EqualTo(asked));
    }

    [Test]
    public void TheAddressNeedsNoSlash()
    {
        // The call fails, but the server has noted its line by then, which shows the slash put in
        // before index.php.
        Assert.That(() => new TestRailService(_server.Address.TrimEnd('/'), "", "").GetRun("9"), Throws.TypeOf<HttpRequestException>());
        Assert.That(_server.Requests.Single().Line, Is.EqualTo("GET /index.php?/api/v2/get_run/9"));
    }

    [Test]
    public void ALessonWithoutACaseHasNone() => Assert.That(TestRailTutorialCases.GetCaseId("SortTutorialRunner"), Is.Null);
}
