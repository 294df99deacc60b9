// Shows nothing. In the queue of masks it leaves its depth behind, and hides the content that stands farther away.

#fragment
void main()
{
    result = vec4(0.0);
}
