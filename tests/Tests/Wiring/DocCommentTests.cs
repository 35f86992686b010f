using System.Xml.Linq;

namespace Bistro.Tests.Wiring;

public class DocCommentTests
{
    /// <summary>
    /// Text in a doc comment must stand inside a tag, because editors show nothing else. Tags that aren't closed already fail the build.
    /// </summary>
    [Fact]
    public void EveryDocCommentIsShownByEditors()
    {
        var members = Directory.GetFiles(AppContext.BaseDirectory, "Bistro.*.xml")
            .SelectMany(file => XDocument.Load(file).Descendants("member")).ToArray();
        Assert.NotEmpty(members);
        var faulty = members.Where(member => member.Nodes().OfType<XText>().Any()).Select(member => member.Attribute("name")!.Value);
        Assert.True(!faulty.Any(), "Put the whole comment into <summary>: " + string.Join(", ", faulty));
    }
}
