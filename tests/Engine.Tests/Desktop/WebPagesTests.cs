/*
 * Checks which addresses are opened as web pages: those without a web scheme or a host are
 * refused, by the real opener and the one in memory alike.
 */
using HoardQuest.Engine.Desktop;

namespace HoardQuest.Engine.Tests.Desktop;

public sealed class WebPagesTests
{
    [Theory]
    [InlineData("")]
    [InlineData("hoardquest.example/help")]
    [InlineData("/etc/passwd")]
    [InlineData("file:///etc/passwd")]
    [InlineData("javascript:alert(1)")]
    [InlineData("mailto:someone@example.com")]
    [InlineData("--help")]
    [InlineData("http:")]
    public void Refuses_whatever_is_not_a_web_page(string url)
    {
        Assert.False(new WebPages().Open(url));
        Assert.False(new MemoryWebPages().Open(url));
    }

    [Theory]
    [InlineData("https://example.com/help?a=1&b=2", "https://example.com/help?a=1&b=2")]
    [InlineData("HTTP://example.com/a \"b\"", "http://example.com/a%20%22b%22")]
    public void Hands_on_web_pages_in_a_form_without_blanks_and_quotes(string url, string opened)
    {
        // The address is handed on normalised: the scheme in small letters, a blank as %20 and a
        // quote as %22.
        var pages = new MemoryWebPages();
        Assert.True(pages.Open(url));
        Assert.Equal([opened], pages.Opened);
    }
}
