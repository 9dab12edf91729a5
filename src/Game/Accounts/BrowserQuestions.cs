using System.Net;
using System.Security.Cryptography;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Accounts;

/// <summary>What the player reads while a page of Facebook or Apple is open in the browser, and after that.</summary>
/// <param name="Wait">In the game, meanwhile.</param>
/// <param name="Field">The page's answer has this field, unless the player has declined.</param>
/// <param name="Done">In the browser, after an answer.</param>
/// <param name="Refused">In the browser, if the player has declined.</param>
public sealed record BrowserQuestion(TextKey Wait, string Field, TextKey Done, TextKey Refused);

/// <summary>Lets the player answer something on a web page, in their own browser.</summary>
public sealed class BrowserQuestions(IWebPages webPages, IWindowManager windows, ITextTable texts, GameLoop loop, Log log)
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    /// <returns>What <paramref name="take"/> returns; nothing if the player cancels or takes too long.</returns>
    /// <param name="question">What the player reads.</param>
    /// <param name="compose">Writes the page's address with the "state" that it is given, which the page has to bring back.</param>
    /// <param name="take">Takes the page's answer, a query string, while the player still waits.</param>
    public async Task<T?> Ask<T>(BrowserQuestion question, Func<string, string> compose, Func<string, Task<T?>> take)
    {
        await using var door = await OpenDoor(question);

        // The server's page that sends the browser back reads the port from the state.
        door.State = $"{door.Port}.{RandomNumberGenerator.GetHexString(32, lowercase: true)}";
        string address = compose(door.State);
        bool isAsked = webPages.Open(address);
        if (!isAsked)
        {
            log.Warning("[BrowserQuestions]: There is no browser to ask in.");
        }

        var window = windows.ForceShow(new BrowserWaitWindow(question.Wait, isAsked, () => webPages.Open(address)));
        try
        {
            await Task.WhenAny(door.Answer, window.Closed(), Task.Delay(Patience, loop.RealTime));
            if (door.Answer.IsCompletedSuccessfully)
            {
                return await take(await door.Answer);
            }

            log.Error("Operation was cancelled");
            return default;
        }
        finally
        {
            window.Close();
        }
    }

    private async Task<ReturnDoor> OpenDoor(BrowserQuestion question)
    {
        string done = texts.Get(question.Done.Key), refused = texts.Get(question.Refused.Key);
        using var errand = loop.Errand();
        return await ReturnDoor.Open(loop, answer => $"""
            <!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Hoard Quest</title>
            <body style="margin:0;min-height:100vh;display:grid;place-content:center;text-align:center;
            background:#2a1769;color:#fff;font:bold 28px sans-serif">
            {WebUtility.HtmlEncode(answer.ContainsKey(question.Field) ? done : refused)}
            """);
    }
}
