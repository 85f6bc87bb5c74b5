/*
 * Checks the behaviour that onboarding question pages inherit from OnBoardingBasePage: the
 * continue button, the check of the input and the way back. A small scene and a page without logic
 * of its own stand for a real page, and each test displays it with other arguments and presses its
 * buttons.
 */
using Navigation.Args;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Tests.Accounts;

public sealed class QuestionPageTests : IDisposable
{
    /// <summary>
    /// The is attribute names the page class and each field attribute the member that receives the
    /// element, so both must match the names in the code.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments(("app/scenes/Question", """
        <scene name="Question">
          <canvas>
            <rect is="SampleQuestionPage">
              <button field="_backButton" id="back" /><text field="_titleText" /><text field="_descriptionText" /><button field="ContinueButton" />
            </rect>
          </canvas>
        </scene>
        """));

    private readonly SampleQuestionPage _page = World.Current.Scenes.Load("app/scenes/Question").Find<SampleQuestionPage>()!;

    public QuestionPageTests() => _page.Init(null!);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void An_answer_leads_on_once_at_each_showing()
    {
        var answers = 0;
        // A press disables the button, and displaying the page again must enable it. The second
        // round fails if the state of the first is carried over.
        for (var showing = 1; showing <= 2; showing++)
        {
            Show(new SampleQuestionArgs { OnContinueButtonClick = () => answers++ });
            Assert.True(_page.ContinueButton.Interactable);

            _page.ContinueButton.OnClick.Invoke();

            Assert.Equal((showing, false), (answers, _page.ContinueButton.Interactable));
        }
    }

    [Fact]
    public void Only_a_fitting_answer_leads_on()
    {
        Show(new SampleQuestionArgs { InputCheckerFunction = () => false });

        Assert.False(_page.ContinueButton.Interactable);
    }

    [Fact]
    public void The_way_back_shows_where_there_is_one()
    {
        var backs = 0;
        // The argument true includes inactive objects, so the button is found even while it is
        // hidden.
        var back = _page.GetComponentsInChildren<Button>(true).First(button => button.Name == "back");

        Show(new SampleQuestionArgs { ShowBackButton = false });
        Assert.False(back.SceneObject.IsActive);

        Show(new SampleQuestionArgs { RequestMoveBack = () => backs++ });
        back.OnClick.Invoke();
        Assert.Equal((true, 1), (back.SceneObject.IsActive, backs));
    }

    private void Show(SampleQuestionArgs args) => _page.Display(args, static () => { }, static () => { });
}

public sealed class SampleQuestionArgs : OnBoardingBasePageArgs
{
    public override PageId TargetPage => PageId.OnBoardingScrollSelectorPage;
}

/// <summary>
/// Adds nothing but its id, so whatever the tests observe comes from the base class.
/// </summary>
public sealed class SampleQuestionPage : OnBoardingBasePage<SampleQuestionArgs>
{
    public override PageId Id => PageId.OnBoardingScrollSelectorPage;
}
